import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { LanguageService, SUPPORTED_LANGUAGES } from '../../../services/language.service';

/** In which language the app speaks. */
@Component({
  selector: 'page-languages',
  templateUrl: './languages.page.html',
  imports: [
    FormsModule,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonSelect,
    IonSelectOption,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class LanguagesPage {
  private readonly language = inject(LanguageService);

  protected readonly languages = Object.values(SUPPORTED_LANGUAGES);
  protected lang?: string | null;

  constructor() {
    void this.getSelectedLang();
  }

  protected changeLanguage(lang: string) {
    this.lang = lang;
    this.language.changeLanguage(lang);
  }

  private async getSelectedLang() {
    this.lang = await this.language.getLanguageFromPrefs().catch(() => SUPPORTED_LANGUAGES.ENGLISH.value);
  }
}
