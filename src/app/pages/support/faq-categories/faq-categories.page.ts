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
import { modelNames, nameModels } from '../../../model/faq';
import type { ModelNames } from '../../../model/faq';
import { reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { DataService } from '../../../services/data/data.service';

/** What the questions of others are about. */
@Component({
  selector: 'page-faq-categories',
  templateUrl: './faq-categories.page.html',
  styleUrl: './faq-categories.page.css',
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
export default class FaqCategoriesPage {
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);

  private dev_types?: ModelNames;
  /** The identifier is what the backend knows the category by. */
  protected readonly categories = reading<{ identifier: string; value: string }[]>((ok, err) =>
    this.data.getAllDevTypes((types) => {
      const names = (this.dev_types = modelNames(types));
      this.data.getFaqCategories(
        (categories) =>
          ok(categories.map((identifier) => ({ identifier, value: nameModels(identifier, names) }))),
        err,
      );
    }, err),
  );

  protected goToCat(category?: { identifier: string; value: string }) {
    const { dev_types } = this;
    void this.navigation.push('FaqsPage', {
      dev_types,
      cat_id: category?.identifier,
      cat_value: category?.value,
    });
  }
}
