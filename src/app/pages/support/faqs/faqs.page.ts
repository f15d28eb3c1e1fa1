import { Component, ViewChild, inject } from '@angular/core';
import { IonAccordion } from '@ionic/angular/ion-accordion';
import { IonAccordionGroup } from '@ionic/angular/ion-accordion-group';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { nameModels } from '../../../model/faq';
import type { FaqItem, ModelNames } from '../../../model/faq';
import { AnswerDirective } from './answer.directive';
import { DataService } from '../../../services/data/data.service';
import { backOnline } from '../../../services/data/reading';

const PAGE_SIZE = 12;

/** Questions that others asked, with their answers. */
@Component({
  selector: 'page-faqs',
  templateUrl: './faqs.page.html',
  styleUrl: './faqs.page.css',
  imports: [
    IonAccordion,
    IonAccordionGroup,
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonItem,
    IonLabel,
    IonSearchbar,
    IonSpinner,
    IonTitle,
    IonToolbar,
    AnswerDirective,
    TranslatePipe,
  ],
})
export default class FaqsPage {
  private readonly data = inject(DataService);
  readonly given = inject(NavigationService).state<{
    cat_id?: string;
    cat_value?: string;
    dev_types: ModelNames;
  }>();

  @ViewChild(IonContent) private readonly content?: IonContent;
  protected faqs: FaqItem[] = [];
  private offset = 0;
  private searched = '';
  /** Also while search results are shown: they come all at once. */
  protected noMoreItems = false;
  protected noResultsFlag = false;
  protected isLoadingResults = false;
  protected hasFailed = false;
  /** Counts the lists begun: what comes late for an earlier one is dropped. */
  private run = 0;

  constructor() {
    this.getFaqs();
    backOnline(() => this.hasFailed && !this.faqs.length && this.searchFaqs());
  }

  protected getFaqs(scroll?: HTMLIonInfiniteScrollElement) {
    const { run } = this;
    this.isLoadingResults = !scroll;
    this.hasFailed = false;
    this.data.getFaqs(
      this.given.cat_id,
      PAGE_SIZE,
      this.offset,
      ({ faq }) => {
        void scroll?.complete();
        if (run !== this.run) return;
        this.isLoadingResults = false;
        this.offset += PAGE_SIZE;
        this.noMoreItems = !faq.length;
        this.faqs.push(...this.withNames(faq));
        if (!this.noMoreItems) this.fillScreen(run);
      },
      () => this.fail(run, scroll),
      { loader: false },
    );
  }

  protected searchFaqs(search_string = this.searched) {
    const run = ++this.run;
    this.searched = search_string;
    this.faqs = [];
    this.noResultsFlag = this.hasFailed = false;
    this.noMoreItems = !!search_string.trim();
    if (!this.noMoreItems) {
      this.offset = 0;
      return this.getFaqs();
    }
    this.isLoadingResults = true;
    this.data.postSearchFaqs(
      { search_string, limit: PAGE_SIZE, group: this.given.cat_id },
      (found) => {
        if (run !== this.run) return;
        this.isLoadingResults = false;
        this.faqs = this.withNames(found);
        this.noResultsFlag = !found.length;
      },
      () => this.fail(run),
    );
  }

  /** A list that ends above the lower edge can't be scrolled, so nothing else would ask for the rest of it. */
  private fillScreen(run: number) {
    setTimeout(async () => {
      const scroller = await this.content?.getScrollElement();
      if (scroller && run === this.run && scroller.scrollHeight <= scroller.clientHeight) this.getFaqs();
    });
  }

  private fail(run: number, scroll?: HTMLIonInfiniteScrollElement) {
    void scroll?.complete();
    if (run !== this.run) return;
    this.isLoadingResults = false;
    this.hasFailed = true;
  }

  private withNames(faqs: FaqItem[]): FaqItem[] {
    const names = this.given.dev_types ?? new Map<string, string>();
    return faqs.map(({ question, answer }) => ({
      question: nameModels(question, names),
      answer: nameModels(answer, names),
    }));
  }
}
