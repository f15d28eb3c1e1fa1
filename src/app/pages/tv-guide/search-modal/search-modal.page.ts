import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { getTransition } from '../../../core/transitions';
import type { FavouriteProgramme } from '../../../model/programmes';
import { transition_pages } from '../../../model/tables/common';
import { DataService } from '../../../services/data/data.service';
import { answerOf } from '../shared/answer';
import { BoxScreen } from '../shared/box-screen';
import { ProgrammeLineComponent } from '../shared/programme-line.component';

/** Finds programmes by their names. */
@Component({
  selector: 'page-search-modal',
  templateUrl: './search-modal.page.html',
  styleUrl: './search-modal.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonSearchbar,
    IonSpinner,
    IonTitle,
    IonToolbar,
    ProgrammeLineComponent,
    TranslatePipe,
  ],
})
export class SearchModalPage extends BoxScreen {
  private readonly data = inject(DataService);
  protected readonly navigation = inject(NavigationService);

  protected text = '';
  protected isLoading = false;
  /** Missing until the backend has answered. */
  protected results?: FavouriteProgramme[];

  protected async search(text: string) {
    this.text = text;
    this.results = undefined;
    this.isLoading = !!text;
    if (!text) return;
    const results = await answerOf<FavouriteProgramme[]>((ok, err) =>
      this.data.getSearchPrograms(text, ok, err, { loader: false }),
    );
    // The field may hold another text by now.
    if (text !== this.text) return;
    this.isLoading = false;
    this.results = results?.filter((result) => result?.doc);
  }

  protected openDetails({ doc: { programid, program } }: FavouriteProgramme) {
    const inputs = { ...this.box, upid: '', programid, mainprogramid: program?.mainprogramid };
    const transition = getTransition(transition_pages.PROGRAM_DETAILS);
    void this.navigation.open('ProgramDetailsPage', inputs, transition);
  }
}
