import { Component, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import { findNumbered, numberedChannels } from '../../../model/numbered-channels';
import type { NumberedChannel } from '../../../model/numbered-channels';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { DiallingScreen } from '../shared/dialling-screen';

/** All channels of the user's provider by their numbers. A tap tunes the set-top box. */
@Component({
  selector: 'page-channel-list',
  templateUrl: './channel-list.page.html',
  styleUrl: './channel-list.page.css',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonSearchbar, IonTitle, IonToolbar, TranslatePipe],
})
export default class ChannelListPage extends DiallingScreen implements OnInit {
  private readonly text = textsOf('ChannelListPage');
  private readonly toasts = inject(ToastService);
  readonly screen = thisScreen();

  protected shown: NumberedChannel[] = [];
  private channels: NumberedChannel[] = [];

  ngOnInit() {
    this.channels = this.shown = numberedChannels(this.rev_providerMap2, this.providerMap);
  }

  protected search(text: string) {
    this.shown = findNumbered(this.channels, text);
  }

  protected async switchToChannel({ channel_num, channel_id, channel_name }: NumberedChannel) {
    if (!(await this.dial(channel_num, channel_id))) return;
    void this.toasts.topToast_Short(this.text('nowPlaying', { name: channel_name }));
  }
}
