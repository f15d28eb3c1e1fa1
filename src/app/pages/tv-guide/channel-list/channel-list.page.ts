import { Component, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { findNumbered, numberedChannels } from '../../../model/numbered-channels';
import type { NumberedChannel } from '../../../model/numbered-channels';
import { ToastService } from '../../../services/ui/toast.service';
import { DiallingScreen } from '../shared/dialling-screen';

/** All channels of the user's provider by their numbers. A tap tunes the set-top box. */
@Component({
  selector: 'page-channel-list',
  templateUrl: './channel-list.page.html',
  styleUrl: './channel-list.page.css',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonSearchbar, IonTitle, IonToolbar, TranslatePipe],
})
export class ChannelListPage extends DiallingScreen implements OnInit {
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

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
    void this.toasts.topToast_Short(
      this.translate.instant('ChannelListPage.nowPlaying', { name: channel_name }),
    );
  }
}
