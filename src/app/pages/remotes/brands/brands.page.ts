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
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { InfiniteScrollCustomEvent } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { search } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { getBrandExamples } from '../../../model/appliances';
import { SET_TOP_BOX } from '../../../model/ir-appliances';
import type { SetTopBoxProvider } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';

const PAGE = 20;

/** Finds the brand of an appliance, or the provider of a set-top box. Closes with its name, or with nothing. */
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
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class BrandsPage implements OnInit {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  @Input({ required: true }) type!: string;

  protected hint = '';
  protected text = '';
  /** The names that are shown. */
  protected names: string[] = [];
  protected isLoading = false;
  protected hasMore = false;
  private brands: string[] = [];
  private providers: SetTopBoxProvider[] = [];
  private majorProviders: SetTopBoxProvider[] = [];
  private offset = 0;

  constructor() {
    addIcons({ search });
  }

  ngOnInit() {
    this.hint = getBrandExamples(this.type);
    if (this.type === SET_TOP_BOX) {
      this.searchProviders();
      this.data.getMajorCableProviders((providers) => (this.majorProviders = providers));
    } else {
      this.data.getBrands(this.type, ([first]) => {
        this.brands = Object.keys(first?.brand_codeset ?? {}).sort();
        this.search(this.text);
      });
    }
  }

  protected search(text: string) {
    this.text = text;
    if (this.type === SET_TOP_BOX) return this.searchProviders();
    const start = text.trim().toLowerCase();
    this.names = text ? this.brands.filter((brand) => brand.toLowerCase().startsWith(start)) : [];
  }

  protected loadMore({ target }: InfiniteScrollCustomEvent) {
    this.offset += PAGE;
    this.loadProviders(
      (providers) => {
        this.names = [...this.names, ...namesOf(providers)];
        this.providers = [...this.providers, ...providers];
      },
      () => void target.complete(),
    );
  }

  protected choose(name: string) {
    const named = [...this.providers, ...this.majorProviders].filter((provider) => provider.name === name);
    const provider = named.at(-1);
    if (provider) this.local.setTemp(provider.id);
    void this.navigation.close(name);
  }

  protected cancel = () => this.navigation.close();

  private searchProviders() {
    this.offset = 0;
    this.loadProviders((providers) => {
      this.names = namesOf(providers).sort();
      this.providers = providers;
    });
  }

  private loadProviders(show: (providers: SetTopBoxProvider[]) => void, done?: () => void) {
    const { text, offset } = this;
    // What was asked for before the text changed is nobody's any more.
    const isWanted = () => text === this.text && offset === this.offset;
    const end = () => {
      done?.();
      if (isWanted()) this.isLoading = false;
    };
    this.isLoading = true;
    this.data.getCableProviders(
      text,
      {},
      PAGE,
      offset,
      (providers) => {
        if (isWanted()) {
          this.hasMore = providers.length > 0;
          show(providers);
        }
        end();
      },
      end,
    );
  }
}

const namesOf = (providers: SetTopBoxProvider[]) => providers.map(({ name }) => name);
