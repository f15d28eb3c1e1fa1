import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { FavouriteProgramme } from '../../../model/programmes';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { BoxActions } from '../shared/box-actions.service';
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
    IonTitle,
    IonToolbar,
    ProgrammeLineComponent,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class SearchModalPage extends BoxScreen {
  private readonly actions = inject(BoxActions);
  private readonly data = inject(DataService);
  readonly screen = thisScreen();

  protected text = '';
  protected readonly results = reading<FavouriteProgramme[]>((ok, err) => {
    const take = (results: FavouriteProgramme[]) => ok(results.filter((result) => result?.doc));
    if (this.text) this.data.getSearchPrograms(this.text, take, err, { loader: false });
  });

  protected search(text: string) {
    this.text = text;
    this.results.restart();
  }

  protected openDetails = ({ doc }: FavouriteProgramme) => void this.actions.openDetails(this.box, doc, '');
}
