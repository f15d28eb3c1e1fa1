import { Injectable, inject } from '@angular/core';
import { HomeSession } from '../../../core/home-session.service';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { getChannelThumbnailLink } from '../../../model/channels';
import type { BoxCodeset, ProviderMap } from '../../../model/channels';
import { SET_TOP_BOX } from '../../../model/ir-appliances';
import type { IrAppliance } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { NO_NUMBERS } from '../../../services/data/cached-catalogues';
import type { ChannelMeta } from '../../../services/data/cached-catalogues';
import type { Err, RequestOptions } from '../../../services/data/requests';
import { LiveDevices } from '../../../services/links/live-devices.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import type { ListedChannel } from '../generic-channels-list/generic-channels-list.page';
import { HomeShortcuts } from './home-shortcuts';

export interface FavouriteChannel {
  channelid: string;
  channel_name: string;
  thumbnail: string;
}

/** The user's favourite TV channels, and the set-top box that shows them. */
@Injectable()
export class HomeChannels {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly devices = inject(LiveDevices);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();
  private readonly session = inject(HomeSession);
  private readonly shortcuts = inject(HomeShortcuts);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('HomePage');

  favChannelData: FavouriteChannel[] = [];
  private fav_channel_dict: Record<string, unknown> = {};
  private channelMetaData?: ChannelMeta;

  load() {
    this.data.getFavChannels(
      (answer) => {
        this.fav_channel_dict = answer?.fav_channels ?? {};
        // The guide is large: nobody without favourites needs it here.
        if (this.channelMetaData || !Object.keys(this.fav_channel_dict).length) return this.show();
        void this.data.getChannelGroupData((meta) => {
          this.channelMetaData = meta;
          this.show();
        });
      },
      undefined,
      { loader: false, silent: true },
    );
  }

  async goToChannelList(): Promise<void> {
    const result = await this.navigation.open('GenericChannelsListPage', {
      channel_list: Object.values(this.channels),
      fav_channels: this.fav_channel_dict,
    });
    // The phone's back button closes the list without a word.
    if (result?.update !== false) this.load();
  }

  async goToChannelPrograms(current: FavouriteChannel): Promise<void> {
    const known = this.session.default_stb;
    const box = known && this.blasterOf(known) ? known : await this.chooseBox();
    if (!box) return;
    const blaster = this.blasterOf(box);
    if (!blaster) return this.alerts.tell('HomePage.blasterGone', 'HomePage.blasterGoneText', box);
    try {
      const codeset = await this.shortcuts.codesetOf(box.remote_codeset);
      if (!this.screen.isShown) return;
      await this.navigation.open('ChannelProgramsPage', {
        current,
        channel_meta: this.channels,
        ready: this.numbersOf(box),
        stb_provider_id: box.stb_provider_id,
        sb_id: blaster._id,
        ir_appliance: box,
        device_id: blaster.qd_id,
        STBRemote: [codeset as BoxCodeset],
      });
    } catch {
      void this.toasts.bottomToast_Short(this.text('remoteNotFetched'));
    }
  }

  private get channels() {
    const [, , , names] = (this.channelMetaData ?? []) as { channels?: Record<string, ListedChannel> }[];
    return names?.channels ?? {};
  }

  private show() {
    this.favChannelData = Object.keys(this.fav_channel_dict).flatMap((id) => {
      const channel = this.channels[id];
      const { channelname: channel_name = '' } = channel ?? {};
      return channel
        ? { channelid: channel.id, channel_name, thumbnail: getChannelThumbnailLink(channel_name) }
        : [];
    });
  }

  /** The box's record may hold its blaster or only the blaster's id. */
  private blasterOf({ paired_ud }: IrAppliance) {
    const id = paired_ud && typeof paired_ud === 'object' ? paired_ud._id : paired_ud;
    return this.devices.all_sboards.find(({ _id }) => _id === id);
  }

  /**
   * Reads the provider's channel numbers unless they are known. The first time that is as the screen opens: without
   * them a channel's programmes can still be read, so a failure is told only when the box is to be tuned.
   */
  private numbersOf({ stb_provider_id: provider }: IrAppliance) {
    let provider_map: ProviderMap | undefined;
    let silent = true;
    return async () => {
      const options = { loader: false, silent };
      silent = false;
      if (provider) provider_map ??= await this.readNumbers(provider, options);
      return { provider_map };
    };
  }

  private readNumbers = (provider: string, options: RequestOptions) =>
    new Promise<ProviderMap | undefined>((answer) => {
      const fail: Err = (failure) => answer(failure === NO_NUMBERS ? {} : undefined);
      void this.data.getProviderMap(provider, ([map]) => answer(map), fail, options);
    });

  /** For as long as the home stays open. */
  private async chooseBox(): Promise<IrAppliance | undefined> {
    const remotes = await this.data.askIrAppliances(this.local.getCurrentHome());
    if (!remotes || !this.screen.isShown) return undefined;
    const boxes = remotes.appliances.filter(({ type }) => type === SET_TOP_BOX);
    if (!boxes.length)
      void this.alerts.tell('HomePage.noSetTopBoxRemotes', 'HomePage.addSTBRemoteToContinue');
    const box = boxes.length > 1 ? await this.askForBox(boxes) : boxes[0];
    if (box) this.session.default_stb = box;
    return box ?? undefined;
  }

  private askForBox(boxes: IrAppliance[]) {
    const label = ({ name, room_id }: IrAppliance) =>
      room_id ? this.text('inRoom', { name, room: room_id.name }) : name;
    const choices = boxes.map((box) => ({ text: { text: label(box) }, value: box }));
    return this.alerts.choose(choices, 'HomePage.changeDefaultSTB', { ok: 'common.select' });
  }
}
