import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslateService } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import { appFlip } from '../../../native/app-flip';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { ToastService } from '../../../services/ui/toast.service';

/** Asks whether the voice assistant whose app opened this one may have the account, and answers it. */
@Component({
  selector: 'page-app-flip',
  templateUrl: './app-flip.page.html',
  styleUrl: './app-flip.page.css',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, SendsDirective],
})
export default class AppFlipPage {
  private readonly data = inject(DataService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  readonly screen = thisScreen();
  protected readonly sending = new Sending();

  @Input() from = 'flip';

  protected applink() {
    return this.sending.run(
      () =>
        new Promise<void>((done) => {
          const answer = (reply: object) => this.sendAuthCode(reply).then(done);
          this.data.postGetOauthAppFlip(answer, answer);
        }),
    );
  }

  protected appcloselink() {
    return this.sending.run(async () => {
      await this.sendAuthCode({});
      await this.screen.close();
    });
  }

  private async sendAuthCode(answer: object) {
    await appFlip
      .sendAuthCode(answer)
      .catch(() => this.toasts.bottomToast_Long(this.translate.instant('common.someErrorOccurred')));
  }
}
