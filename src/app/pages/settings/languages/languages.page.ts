import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import {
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
} from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { LanguageService, SUPPORTED_LANGUAGES } from '../../../services/language.service';

/** In which language the app speaks. */
@Component({
  selector: 'page-languages',
  templateUrl: './languages.page.html',
  styleUrl: '../shared/list-headers.css',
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
export class LanguagesPage {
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
