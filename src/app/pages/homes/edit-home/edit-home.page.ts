import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { HomeRecord } from '../../../model/home';
import { PositionFault } from '../../../native/geolocation';
import type { PositionFailure } from '../../../native/geolocation';
import { thisScreen } from '../../../core/this-screen';
import { textsOf } from '../../../services/texts';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { currentPlace, positionFailureText, shownPlace } from '../../../shared/position';
import type { Place } from '../../../shared/position';

/** Changes a home's name, or moves it to where the phone is. */
@Component({
  selector: 'page-edit-home',
  templateUrl: './edit-home.page.html',
  imports: [
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonSpinner,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class EditHomePage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly toasts = inject(ToastService);

  readonly given = inject(NavigationService).given<{ home: HomeRecord }>();
  private readonly home = this.given.home;
  private readonly text = textsOf('EditHomePage');
  private readonly screen = thisScreen();
  protected readonly saving = new Sending();
  protected display_name = this.home.display_name;
  protected place?: Place;
  protected waiting = false;
  protected isRenamed = false;
  protected isChanged = false;

  protected get shown_place() {
    return shownPlace(this.place ?? this.home) || ',';
  }

  protected async grab() {
    this.waiting = this.isChanged = true;
    try {
      this.place = await currentPlace();
    } catch (failure) {
      if (this.screen.isOpen) this.tellWhyNoPlace(failure as PositionFailure);
    } finally {
      this.waiting = false;
    }
  }

  protected update() {
    if (!this.isChanged || this.waiting) return;
    const { display_name, place } = this;
    // The backend keeps what isn't sent: on another phone the home may have got another name.
    const change = { ...(this.isRenamed && { display_name }), ...place };
    void this.saving.run(async () => {
      const reply = await this.data.ask.postEditHome({ home: this.home._id, ...change });
      void this.toasts.bottomToast_Short(this.text(reply === undefined ? 'editError' : 'success'));
      if (reply === undefined) return;
      Object.assign(this.home, change);
      await this.screen.close();
    });
  }

  private tellWhyNoPlace(failure: PositionFailure) {
    if (failure.code === PositionFault.NO_PERMISSION)
      void this.alerts.tell('common.opps', 'EditHomePage.enable');
    else void this.alerts.tell('common.error', { text: positionFailureText(failure) });
  }
}
