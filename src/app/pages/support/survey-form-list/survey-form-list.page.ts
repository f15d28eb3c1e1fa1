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
import { thisScreen } from '../../../core/this-screen';
import { Sending } from '../../../shared/sending/sending';
import { reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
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
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class SurveyFormListPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly translate = inject(TranslateService);
  private readonly screen = thisScreen();
  private readonly checking = new Sending();

  protected readonly forms = reading<SurveyForm[]>((ok, err) =>
    this.data.getSurveyForms(({ surveys = [] }) => ok(surveys), err),
  );

  protected checkSurvey(survey_form: SurveyForm) {
    return this.checking.run(async () => {
      const answer = await this.data.ask.checkSurveyForms(survey_form._id);
      if (answer === undefined || !this.screen.isShown) return;
      if (!answer?._id) return void this.navigation.push('FillSurveyFormPage', { survey_form });
      await this.alerts.tell(
        { text: this.translate.instant('common.sorry') + '!' },
        'SurveyFormListPage.sorryText',
      );
    });
  }
}
