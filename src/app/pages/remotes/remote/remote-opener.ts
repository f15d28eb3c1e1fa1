import { Injectable, inject } from '@angular/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { brandFlags } from '../../../model/build-settings';
import { reachabilityCode, roadOf } from '../../../model/command-road';
import type { DeviceReachability, FactoryDeviceInfo } from '../../../model/device';
import { serverId } from '../../../model/ids';
import {
  SET_TOP_BOX,
  blasterOf,
  blastersOf,
  drivenTvs,
  findAppliance,
  groupsOf,
} from '../../../model/ir-appliances';
import type { Blaster, DrivenTv, IrAppliance } from '../../../model/ir-appliances';
import { Platform } from '../../../native/platform';
import { answerOf } from '../../../services/data/call-table';
import type { ChannelMeta } from '../../../services/data/cached-catalogues';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';

const IDLE = -1;
const NO_CARD = -2;

/** From a tap on an appliance to its remote, by the road that its keys can take right now. */
@Injectable()
export class RemoteOpener {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly platform = inject(Platform);
  private readonly screen = thisScreen();
  private readonly text = textsOf('RemotePage');

  /** The place of the card whose TV guide, or choice of blasters, is being fetched. */
  show_loading_epg = IDLE;

  private readonly show_epg = this.hasGuide();
  private appliances: IrAppliance[] = [];
  private devicesInfo: Record<string, FactoryDeviceInfo> = {};
  private TVData: DrivenTv[] = [];

  know(appliances: IrAppliance[], devices: Record<string, FactoryDeviceInfo>) {
    this.appliances = appliances;
    this.devicesInfo = devices;
    this.TVData = drivenTvs(appliances);
  }

  /** Tells what the list has to do next: load again, or load and open the appliance that has a blaster now. */
  async open(
    appliance: IrAppliance,
    reachOf: (blaster: string) => DeviceReachability,
    internetOnEntry: string | null,
    position = NO_CARD,
  ): Promise<'reload' | 'paired' | undefined> {
    if (this.show_loading_epg !== IDLE) return undefined;
    const blaster = blasterOf(appliance);
    const reach = blaster ? reachOf(blaster.qd_id) : { on_available: true };
    const road = roadOf(reachabilityCode(this.local.getInternetStatus(), reach));
    if (road === 'unreachable') {
      const isAgain = await this.alerts.confirm({
        title: 'common.unableToCommunicate',
        message: 'common.unableToCommunicate2',
        cancel: 'RemotePage.ok',
        ok: 'common.retry',
      });
      return isAgain ? 'reload' : undefined;
    }
    if (road === 'none') return undefined;
    if (!blaster) return (await this.pair(appliance, position)) ? 'paired' : undefined;
    if (appliance.type === SET_TOP_BOX && internetOnEntry === 'online' && this.show_epg)
      await this.goToEpgPage(appliance, blaster, position);
    else this.goToRealRemote(appliance, blaster, road === 'cloud' ? 'online' : 'offline');
    return undefined;
  }

  private goToRealRemote(appliance: IrAppliance, blaster: Blaster, comm_mode: 'online' | 'offline') {
    const { type } = appliance;
    void this.navigation.push('RealRemotePage', {
      codeset: appliance.remote_codeset,
      device_id: blaster.qd_id,
      sb_id: blaster._id,
      type,
      ir_appliance_id: serverId(appliance),
      remote_name: appliance.name,
      comm_mode,
      devicesInfo: this.devicesInfo,
      meta: (appliance.meta ??= {}),
      ...(type === SET_TOP_BOX && { paired_tv: this.getPairedTV(appliance), tv_data: this.TVData }),
    });
  }

  private async goToEpgPage(appliance: IrAppliance, blaster: Blaster, position: number) {
    const asked = answerOf<ChannelMeta>((ok, err) => this.data.getChannelGroupData(ok, err));
    const channelGroupData = await this.showing(position, asked);
    if (!channelGroupData || !this.screen.isShown) return;
    void this.navigation.push('EpgMainPage', {
      channelGroupData,
      codeset: appliance.remote_codeset,
      device_id: blaster.qd_id,
      sb_id: blaster._id,
      tv_data: this.TVData,
      stb_provider_id: appliance.stb_provider_id,
      ir_appliance_id: serverId(appliance),
      ir_appliance_name: appliance.name,
      ir_appliance: appliance,
      paired_tv: this.getPairedTV(appliance),
    });
  }

  private getPairedTV({ paired_appliance }: IrAppliance): IrAppliance[] {
    const tv = paired_appliance?.appliance && findAppliance(this.appliances, paired_appliance.appliance);
    return tv ? [tv] : [];
  }

  /** Lets the user choose what sends the appliance's signals. The appliance moves into that device's room. */
  private async pair(appliance: IrAppliance, position: number): Promise<boolean> {
    const home = this.local.getCurrentHome();
    const asked = this.data.quietly.getSboards(home, 'room,swappliance,qevodevice');
    const reply = await this.showing(position, asked);
    if (!reply || !this.screen.isShown) return false;
    const choices = blastersOf(groupsOf(reply)).flatMap(({ room_id, room_name, devices }) =>
      devices.map(({ _id: paired_ud, device_name: name }) => ({
        text: { text: room_name ? this.text('inRoom', { name, room: room_name }) : name },
        value: { ...(room_id && { room_id }), paired_ud },
      })),
    );
    const chosen = await this.alerts.choose(choices, 'RemotePage.alertTitle1', { ok: 'common.select' });
    if (!chosen) return false;
    const edit = { id: serverId(appliance), ...chosen };
    return (await this.data.ask.postEditIrApp(edit)) !== undefined;
  }

  /** Until there is an answer its card shows that, and no other opens. */
  private async showing<Answer>(position: number, asked: Promise<Answer>): Promise<Answer> {
    this.show_loading_epg = position;
    const answer = await asked;
    this.show_loading_epg = IDLE;
    return answer;
  }

  private hasGuide(): boolean {
    const { disable_epg } = brandFlags();
    const isDisabled =
      (this.platform.isAndroid && disable_epg?.android) || (this.platform.isIos && disable_epg?.ios);
    return !isDisabled;
  }
}
