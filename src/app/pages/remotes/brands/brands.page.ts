import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { InfiniteScrollCustomEvent } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { search } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import { getBrandExamples } from '../../../model/appliances';
import { SET_TOP_BOX } from '../../../model/ir-appliances';
import type { SetTopBoxProvider } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';

const PAGE = 20;

/** A brand, or a provider with its id. */
type Named = Pick<SetTopBoxProvider, 'name'> & Partial<SetTopBoxProvider>;

/** Finds the brand of an appliance, or the provider of a set-top box. Closes with it, or with nothing. */
@Component({
  selector: 'page-brands',
  templateUrl: './brands.page.html',
  styleUrl: './brands.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonItem,
    IonLabel,
    IonList,
    IonSearchbar,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class BrandsPage implements OnInit {
  private readonly data = inject(DataService);
  readonly screen = thisScreen<Named>();
  @Input({ required: true }) type!: string;

  protected hint = '';
  protected text = '';
  /** All brands; of the providers those that fit what was typed, as many as were scrolled to. */
  protected readonly found = reading<Named[]>((ok, err) => {
    if (this.type === SET_TOP_BOX)
      return this.data.getCableProviders(this.text, {}, PAGE, 0, (all) => ok(all.sort(byName)), err);
    const namesIn = ([first]: { brand_codeset: unknown }[]) => Object.keys(first?.brand_codeset ?? {});
    return this.data.getBrands(
      this.type,
      (all) =>
        ok(
          namesIn(all)
            .map((name) => ({ name }))
            .sort(byName),
        ),
      err,
    );
  });
  protected isWhole = false;
  /** What was found for the text before: it stays until there is an answer for the new one. */
  private before: Named[] = [];
  private majorProviders: Named[] = [];

  constructor() {
    addIcons({ search });
  }

  ngOnInit() {
    this.hint = getBrandExamples(this.type);
    if (this.isSearched) this.data.getMajorCableProviders((providers) => (this.majorProviders = providers));
  }

  /** There are too many providers to list them all. */
  protected get isSearched() {
    return this.type === SET_TOP_BOX;
  }

  protected get shown(): Named[] {
    if (this.isSearched) return this.found.state === 'failed' ? [] : (this.found.value ?? this.before);
    const start = this.text.trim().toLowerCase();
    const fits = ({ name }: Named) => name.toLowerCase().startsWith(start);
    return (this.text && this.found.value?.filter(fits)) || [];
  }

  protected search(text: string) {
    this.text = text;
    if (!this.isSearched) return;
    this.before = this.shown;
    this.isWhole = false;
    this.found.restart();
  }

  protected async loadMore({ target }: InfiniteScrollCustomEvent) {
    const { text, found } = this;
    const providers = found.value ?? [];
    const offset = Math.ceil(providers.length / PAGE) * PAGE;
    const more = await this.data.ask.getCableProviders(text, {}, PAGE, offset);
    // Another text may have been typed meanwhile.
    if (more && found.value === providers) {
      providers.push(...more);
      this.isWhole = !more.length;
    }
    await target.complete();
  }

  protected choose(name: string) {
    void this.screen.close([...this.shown, ...this.majorProviders].findLast((each) => each.name === name));
  }
}

const byName = (one: Named, other: Named) => (one.name < other.name ? -1 : 1);
