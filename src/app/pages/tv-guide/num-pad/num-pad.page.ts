/*
 * Collects the digits of a channel number, shows the thumbnail of the channel it belongs to, and
 * dials it through the inherited `dial`. Typing, deleting and dialling all go through `change`,
 * which keeps number and thumbnail in step. The channel list can be opened from here with the same
 * maps and device ids.
 */
import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { backspaceOutline, bookOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { getChannelThumbnailLink } from '../../../model/channels';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { DiallingScreen } from '../shared/dialling-screen';

/**
 * The number of digits the pad accepts before it refuses more.
 */
const LONGEST = 4;

/** Dials a channel's number, and shows whose it is. */
@Component({
  selector: 'page-num-pad',
  templateUrl: './num-pad.page.html',
  styleUrl: './num-pad.page.css',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonTitle, IonToolbar, TranslatePipe],
})
export default class NumPadPage extends DiallingScreen {
  private readonly navigation = inject(NavigationService);
  private readonly text = textsOf('NumPadPage');
  private readonly toasts = inject(ToastService);
  readonly screen = thisScreen();

  /**
   * Leads from a channel number to the key under which `rev_providerMap2` holds the name. It may
   * be missing: numbers can still be dialled then.
   */
  @Input() rev_providerMap?: Partial<Record<string, string>>;

  protected readonly digits = Array.from('123456789');
  protected channel_number = '';
  /** A fifth digit was refused: the number shakes. */
  protected isRefused = false;
  protected thumbnail?: string;

  constructor() {
    super();
    addIcons({ backspaceOutline, bookOutline });
  }

  /**
   * With `1234` entered, a 5 is refused and the number stays. Each digit sets `isRefused` anew, so
   * an accepted one ends the refusal.
   */
  protected addToNum(digit: string) {
    this.isRefused = this.channel_number.length === LONGEST;
    if (!this.isRefused) this.change(this.channel_number + digit);
  }

  protected backspaceFunc() {
    this.change(this.channel_number.slice(0, -1));
  }

  /**
   * The number is kept in a local because the field is emptied before dialling. If dialling 12
   * fails, 12 comes back, unless the user has meanwhile typed something, say 3, which then stays.
   */
  protected async switchToChannel() {
    const number = this.channel_number;
    if (!number) return;
    // The user may type the next one at once.
    this.change('');
    if (await this.dial(number, false)) void this.toasts.topToast_Short(this.text('playing', { number }));
    else if (!this.channel_number) this.change(number);
  }

  protected goToChannelList() {
    const { rev_providerMap2, providerMap, STBRemote, device_id, sb_id, ir_app_id } = this;
    const inputs = { rev_providerMap2, providerMap, STBRemote, device_id, sb_id, ir_app_id };
    void this.navigation.open('ChannelListPage', inputs);
  }

  /**
   * Set `channel_number` only through here, or the thumbnail will show another channel. It is
   * looked up at every digit: if only 12 is known, nothing shows after the 1, and the picture
   * appears with the 2. Without a name no link is built.
   */
  private change(number: string) {
    this.channel_number = number;
    const name = this.rev_providerMap2[this.rev_providerMap?.[number] ?? ''];
    this.thumbnail = name && getChannelThumbnailLink(name);
  }
}
