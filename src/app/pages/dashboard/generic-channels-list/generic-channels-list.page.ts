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
import { IonList } from '@ionic/angular/ion-list';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { InfiniteScrollCustomEvent, SearchbarCustomEvent } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { heart, heartOutline } from 'ionicons/icons';
import { thisScreen } from '../../../core/this-screen';
import { DataService } from '../../../services/data/data.service';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';

export interface ListedChannel {
  id: string;
  channelid?: string;
  channelname?: string;
  channel_name?: string;
}

/** How many channels are drawn at first, and with each further stretch. */
const STRETCH = 40;

/** All channels of the TV guide; a tap makes one a favourite, or no longer one. Closes with whether that happened. */
@Component({
  selector: 'page-generic-channels-list',
  templateUrl: './generic-channels-list.page.html',
  styleUrl: '../shortcuts/picker.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonItem,
    IonList,
    IonSearchbar,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class GenericChannelsListPage implements OnInit {
  /** Whether the favourites have changed. */
  readonly screen = thisScreen<{ update: boolean }>();
  private readonly data = inject(DataService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('GenericChannelsListPage');

  @Input() channel_list: ListedChannel[] = [];
  /** By the channel's id; the opener's own, changed in place. */
  @Input() fav_channels: Record<string, unknown> = {};

  protected found: ListedChannel[] = [];
  protected drawn = STRETCH;
  protected action_done = false;

  constructor() {
    addIcons({ heart, 'heart-outline': heartOutline });
  }

  ngOnInit() {
    this.found = this.channel_list;
  }

  protected nameOf = ({ channelname, channel_name }: ListedChannel) => channelname ?? channel_name ?? '';

  protected toggleFav(channel: ListedChannel) {
    const { id, channelid = id } = channel;
    const isFavourite = !!this.fav_channels[id];
    this.data.postEditFavChannels({ channel_id: channelid, action: isFavourite ? 'remove' : 'add' }, () => {
      this.action_done = true;
      if (isFavourite) delete this.fav_channels[id];
      else this.fav_channels[id] = 1;
      const name = this.nameOf(channel) || this.text('channel');
      void this.toasts.bottomToast_Short(`${name} ${this.text(isFavourite ? 'remove' : 'add')}`);
    });
  }

  protected filterItems({ detail }: SearchbarCustomEvent) {
    const text = (detail.value ?? '').toLowerCase();
    this.drawn = STRETCH;
    this.found = text.trim()
      ? this.channel_list.filter((channel) => this.nameOf(channel).toLowerCase().includes(text))
      : this.channel_list;
  }

  protected drawMore(event: InfiniteScrollCustomEvent) {
    this.drawn += STRETCH;
    void event.target.complete();
  }
}
