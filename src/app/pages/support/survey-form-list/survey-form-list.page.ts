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
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { SurveyForm } from '../../../model/surveys';
import { DataService } from '../../../services/data/data.service';
import { AlertService } from '../../../services/ui/alert.service';

/** The surveys that are open. Each user answers each of them once. */
@Component({
  selector: 'page-survey-form-list',
  templateUrl: './survey-form-list.page.html',
  styleUrl: './survey-form-list.page.css',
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
export class SurveyFormListPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);

  protected forms: SurveyForm[] = [];

  constructor() {
    this.data.getSurveyForms(({ surveys = [] }) => (this.forms = surveys));
  }

  protected checkSurvey(survey_form: SurveyForm) {
    this.data.checkSurveyForms(survey_form._id, (answer) => {
      if (!answer?._id) return void this.navigation.push('FillSurveyFormPage', { survey_form });
      void this.alerts.showAlert(
        this.translate.instant('common.sorry') + '!',
        this.translate.instant('SurveyFormListPage.sorryText'),
      );
    });
  }
}
