import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { textsOf } from '../../../services/texts';

/** Where users say what they think of the app, or what is wrong with it. */
@Component({
  selector: 'page-feedback',
  templateUrl: './feedback.page.html',
  imports: [
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class FeedbackPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('FeedbackPage');
  private readonly navigation = inject(NavigationService);

  protected goToSurvey() {
    void this.navigation.push('SurveyFormListPage');
  }

  protected async feedbackAlert() {
    const values = await this.alerts.ask({
      title: 'FeedbackPage.feedBack',
      message: 'FeedbackPage.reportIssue',
      fields: [{ name: 'feedback', placeholder: 'e.g. Remote is not working' }],
      ok: 'common.submit',
    });
    if (values) this.send(values['feedback']);
  }

  private send(user_comment: string) {
    if (!user_comment) return void this.toasts.bottomToast_Short(this.text('messageError'));
    const { name, email, phone: mobile } = this.local.getUser();
    this.data.postSendFeedback({ name, email, mobile, user_comment }, () =>
      this.toasts.bottomToast_Short(this.text('thanks')),
    );
  }
}
