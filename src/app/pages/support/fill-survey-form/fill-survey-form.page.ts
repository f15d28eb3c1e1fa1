import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonRadio } from '@ionic/angular/ion-radio';
import { IonRadioGroup } from '@ionic/angular/ion-radio-group';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { isComplete, surveyAnswers } from '../../../model/surveys';
import type { SurveyForm } from '../../../model/surveys';
import { thisScreen } from '../../../core/this-screen';
import { textsOf } from '../../../services/texts';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { TimeFieldComponent } from '../../../shared/time-field.component';
import { DateFieldComponent } from './date-field.component';

/** One survey. Its answers stay on the form's own record, so that a form left half-way can be gone on with. */
@Component({
  selector: 'page-fill-survey-form',
  templateUrl: './fill-survey-form.page.html',
  styleUrl: './fill-survey-form.page.css',
  imports: [
    DateFieldComponent,
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonCheckbox,
    IonContent,
    IonHeader,
    IonInput,
    IonRadio,
    IonRadioGroup,
    IonSelect,
    IonSelectOption,
    IonTextarea,
    IonTitle,
    IonToolbar,
    TimeFieldComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class FillSurveyFormPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('FillSurveyFormPage');
  private readonly screen = thisScreen();
  protected readonly sending = new Sending();

  readonly given = inject(NavigationService).given<{ survey_form: SurveyForm }>();
  protected readonly form = this.given.survey_form;

  protected submitForm(form: SurveyForm) {
    if (!isComplete(form))
      return this.alerts.tell('FillSurveyFormPage.mandatoryHeading', 'FillSurveyFormPage.mandatoryText');
    return this.sending.run(async () => {
      const body = { survey_id: form._id, answers: surveyAnswers(form) };
      if ((await this.data.ask.postsubmitSurveyForm(body)) === undefined) return;
      void this.toasts.bottomToast_Short(this.text('thanks'));
      await this.screen.close();
    });
  }
}
