import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { checkmark } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { PositionFailure } from '../../../native/geolocation';
import { thisScreen } from '../../../core/this-screen';
import { textsOf } from '../../../services/texts';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { answerOf } from '../../../services/data/call-table';
import type { HomeRecord } from '../../../model/home';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { currentPlace, whyNoPlace } from '../../../shared/position';
import type { Place } from '../../../shared/position';

const LONGEST_NAME = 15;

export interface CreateHomeState {
  /** The user has homes: the new one may become the default. */
  show: boolean;
  /** This is the user's first home, made before there are tabs to go back to. */
  from_setup: boolean;
}

/** Makes a home and, for who has no other, opens it. */
@Component({
  selector: 'page-create-home',
  templateUrl: './create-home.page.html',
  imports: [
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonSpinner,
    IonTitle,
    IonToggle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class CreateHomePage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);

  private readonly text = textsOf('CreateHomePage');
  private readonly screen = thisScreen();
  protected readonly saving = new Sending();
  readonly given = this.navigation.state<CreateHomeState>();
  protected readonly show = this.given.show;
  // After a reload nobody tells any more, but who has no home can only come from there.
  protected readonly from_setup = this.given.from_setup ?? !this.local.getUser().homes?.length;

  protected display_name = '';
  protected is_default?: boolean;
  protected place?: Place;
  protected waiting = false;

  constructor() {
    addIcons({ checkmark });
  }

  protected create() {
    const { display_name, place, waiting } = this;
    if (!display_name || waiting) return;
    if (display_name.length > LONGEST_NAME) return void this.toasts.bottomToast_Long(this.text('nameError'));
    const is_default = this.show === false || this.is_default;
    void this.saving.run(async () => {
      const made = await answerOf<{ home: HomeRecord }>((ok, err) =>
        this.data.postCreateHome({ display_name, is_default, ...place }, ok, err),
      );
      if (!made) return;
      const { _id } = made.home;
      void this.toasts.bottomToast_Short(this.text('homeAdded'));
      if (is_default || this.from_setup) {
        this.data.putEditProfile({ default_home: _id, new: true });
        this.local.setDefaultHome(_id);
      }
      if (!this.from_setup) return this.screen.close();
      this.local.setCurrentHome(_id);
      await this.navigation.navigateRoot('TabsPage');
    });
  }

  protected async grab() {
    const question = {
      title: 'CreateHomePage.grabLocation',
      message: 'CreateHomePage.currentLocation',
      ok: 'common.okay',
    } as const;
    if (!(await this.alerts.confirm(question))) return;
    this.waiting = true;
    try {
      this.place = await currentPlace(7500);
    } catch (failure) {
      if (this.screen.isOpen) void this.alerts.tell(...whyNoPlace(failure as PositionFailure));
    } finally {
      this.waiting = false;
    }
  }
}
