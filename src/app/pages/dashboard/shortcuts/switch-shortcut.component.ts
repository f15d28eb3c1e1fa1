import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import type { OnDestroy } from '@angular/core';
import type { ActionSheetButton } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { cube } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { canBeReached, isShown } from '../../../model/home-devices';
import type { AvailableDevice } from '../../../model/home-devices';
import { timeLeft } from '../../../model/shortcuts';
import type { SwitchShortcut } from '../../../model/shortcuts';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { Overlays } from '../../../services/ui/overlays';
import { ToastService } from '../../../services/ui/toast.service';
import { anyText } from '../../../services/texts';
import { ApplianceIconComponent } from '../../../shared/appliance-icon/appliance-icon.component';
import { SwitchNaming } from '../../../shared/switch-naming/switch-naming.service';
import { ShortcutBlockComponent } from './shortcut-block.component';
import { ShortcutTileComponent } from './shortcut-tile.component';

/** Its number in `showFavs`. */
const PANEL = 2;
/** How long a tile is held until its menu opens, in ms. */
const HOLD = 1000;

/** The switches on the Home tab. A tap switches one, a long press offers its settings and its timer. */
@Component({
  selector: 'switch-shortcut',
  templateUrl: './switch-shortcut.component.html',
  styleUrl: './switch-shortcut.component.css',
  imports: [ApplianceIconComponent, ShortcutBlockComponent, ShortcutTileComponent, TranslatePipe],
})
export class SwitchShortcutComponent implements OnDestroy {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly naming = inject(SwitchNaming);
  private readonly navigation = inject(NavigationService);
  private readonly overlays = inject(Overlays);
  private readonly toasts = inject(ToastService);
  private readonly text = anyText();

  @Input({ required: true }) theme!: number;
  @Input({ required: true }) switchShortcuts!: SwitchShortcut[];
  @Input({ required: true }) devAvail!: Partial<Record<string, AvailableDevice>>;
  @Input() bgClass = '';
  @Input() showFavs = 0;
  @Output() readonly doAddShortcutsF = new EventEmitter<void>();
  @Output() readonly doActionF = new EventEmitter<SwitchShortcut>();
  @Output() readonly setFavsF = new EventEmitter<number>();

  protected readonly panel = PANEL;
  protected held?: SwitchShortcut;
  private heldSince = 0;
  private holding?: ReturnType<typeof setTimeout>;

  constructor() {
    addIcons({ cube });
  }

  ngOnDestroy() {
    this.onPressUp();
  }

  /** Without those that were hidden. */
  protected get shown() {
    return this.switchShortcuts.filter((shortcut) => isShown(this.channelOf(shortcut) ?? {}));
  }

  protected isReachable({ switch_appliance }: SwitchShortcut) {
    return canBeReached(this.devAvail[switch_appliance.UDid.qd_id]);
  }

  /** The switch as the list of devices holds it. */
  protected channelOf({ switch_appliance: { UDid, _id } }: SwitchShortcut) {
    return this.devAvail[UDid.qd_id]?.switch_appliances?.find((channel) => channel._id === _id);
  }

  protected doAction(shortcut: SwitchShortcut) {
    this.doActionF.emit(shortcut);
    const channel = this.channelOf(shortcut);
    const isOnline = this.local.getInternetStatus() === 'online';
    if (!channel || !isOnline || !this.devAvail[shortcut.switch_appliance.UDid.qd_id]?.on_available) return;
    this.naming.consider(channel, (change) => {
      Object.assign(channel, change);
      Object.assign(shortcut.switch_appliance, change);
    });
  }

  protected onPress(shortcut: SwitchShortcut, { timeStamp }: Event) {
    this.heldSince = timeStamp;
    this.held = shortcut;
    clearTimeout(this.holding);
    this.holding = setTimeout(() => {
      this.held = undefined;
      void this.doLongPress(shortcut);
    }, HOLD);
  }

  /** A busy phone learns of the lifted finger before it gets to the timer. */
  protected onLift({ timeStamp }: Event) {
    const { held } = this;
    this.onPressUp();
    if (held && timeStamp - this.heldSince >= HOLD) void this.doLongPress(held);
  }

  protected onPressUp() {
    clearTimeout(this.holding);
    this.held = undefined;
  }

  private async doLongPress(shortcut: SwitchShortcut): Promise<void> {
    const buttons = [
      { text: this.text('HomePage.settings'), handler: () => this.goToSettings(shortcut) },
      this.timerButton(shortcut),
    ];
    dropLift();
    const sheet = await this.overlays.sheet({ header: this.text('HomePage.selectAction'), buttons });
    await sheet.present();
  }

  private timerButton(shortcut: SwitchShortcut): ActionSheetButton {
    const channel = this.channelOf(shortcut) ?? shortcut.switch_appliance;
    const left = channel.switch_timer_at ? timeLeft(channel.switch_timer_at) : '';
    if (channel.switch_timer_at && !left) channel.switch_timer_status = false;
    if (channel.switch_timer_status)
      return {
        text: this.text(left ? 'HomePage.cancelTimerLeft' : 'HomePage.cancelTimer', { left }),
        role: 'destructive',
        handler: () => this.cancelTimer(shortcut),
      };
    return {
      text: this.text('HomePage.createTimer'),
      handler: () => void this.navigation.open('CreateSwitchTimerPage', { switchData: shortcut }),
    };
  }

  private cancelTimer(shortcut: SwitchShortcut) {
    const { switch_appliance } = shortcut;
    const { _id, UDid } = switch_appliance;
    const body = { switch_timer_status: false, switch_app_id: _id, ud_id: UDid._id };
    this.data.postCreateCancelTimer(body, ({ status }) => {
      if (status !== 1) return;
      switch_appliance.switch_timer_status = false;
      // The switch's settings may be open in another tab.
      Object.assign(this.channelOf(shortcut) ?? {}, { switch_timer_status: false });
      void this.toasts.bottomToast_Short(this.text('HomePage.cancel'));
    });
  }

  /** What is changed there is changed in the record that all screens hold. */
  private goToSettings(shortcut: SwitchShortcut) {
    const { room_id, UDid, ...known } = shortcut.switch_appliance;
    const ids = { device_id: UDid.qd_id, UDid: UDid._id };
    void this.navigation.push('SwitchStatsPage', {
      switch: Object.assign(this.channelOf(shortcut) ?? known, ids),
      devicesInfo: this.devAvail,
      room_name: room_id?.name,
      room_id: room_id?._id,
    });
  }
}

/** The finger that opened the menu is still to be lifted: that is no tap, on whatever lies under it by then. */
function dropLift() {
  const drop = (tap: Event) => tap.stopImmediatePropagation();
  const stop = () => document.removeEventListener('click', drop, true);
  document.addEventListener('click', drop, { capture: true, once: true });
  document.addEventListener('pointerdown', stop, { capture: true, once: true });
}
