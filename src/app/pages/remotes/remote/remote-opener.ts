import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { brandFlags } from '../../../model/build-settings';
import { reachabilityCode, roadOf } from '../../../model/command-road';
import type { DeviceReachability, FactoryDeviceInfo, HomeDevices } from '../../../model/device';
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
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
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
  private readonly translate = inject(TranslateService);

  /** The place of the card whose TV guide is being fetched. */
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
    reached: Record<string, DeviceReachability>,
    internetOnEntry: string | null,
    position = NO_CARD,
  ): Promise<'reload' | 'paired' | undefined> {
    if (this.show_loading_epg !== IDLE) return undefined;
    const blaster = blasterOf(appliance);
    const reach = blaster ? reached[blaster.qd_id] : { on_available: true };
    const road = roadOf(reachabilityCode(this.local.getInternetStatus(), reach));
    if (road === 'unreachable') return (await this.asksToRetry()) ? 'reload' : undefined;
    if (road === 'none') return undefined;
    if (!blaster) return (await this.pair(appliance)) ? 'paired' : undefined;
    if (appliance.type === SET_TOP_BOX && internetOnEntry === 'online' && this.show_epg)
      this.goToEpgPage(appliance, blaster, position);
    else this.goToRealRemote(appliance, blaster, road === 'cloud' ? 'online' : 'offline');
    return undefined;
  }

  private goToRealRemote(appliance: IrAppliance, blaster: Blaster, comm_mode: 'online' | 'offline') {
    const { type } = appliance;
    const ir_appliance_id = serverId(appliance);
    void this.navigation.push('RealRemotePage', {
      codeset: appliance.remote_codeset,
      device_id: blaster.qd_id,
      sb_id: blaster._id,
      type,
      ir_appliance_id,
      remote_name: appliance.name,
      comm_mode,
      devicesInfo: this.devicesInfo,
      meta: (appliance.meta ??= {}),
      currentState: appliance.currentState,
      ...(type === SET_TOP_BOX && { paired_tv: this.getPairedTV(appliance), tv_data: this.TVData }),
      ...(type === 'Air Conditioner' && {
        current_ac_status: this.local.getCurrentAcStatus(ir_appliance_id),
      }),
    });
  }

  private goToEpgPage(appliance: IrAppliance, blaster: Blaster, position: number) {
    this.show_loading_epg = position;
    void this.data.getChannelGroupData(
      (channelGroupData) => {
        this.show_loading_epg = IDLE;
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
      },
      () => (this.show_loading_epg = IDLE),
    );
  }

  private getPairedTV({ paired_appliance }: IrAppliance): IrAppliance[] {
    const tv = paired_appliance?.appliance && findAppliance(this.appliances, paired_appliance.appliance);
    return tv ? [tv] : [];
  }

  /** Lets the user choose what sends the appliance's signals. The appliance moves into that device's room. */
  private async pair(appliance: IrAppliance): Promise<boolean> {
    const reply = await new Promise<HomeDevices | undefined>((done) =>
      this.data.getSboards(
        this.local.getCurrentHome(),
        'room,swappliance,qevodevice',
        done,
        () => done(undefined),
        { loader: false },
      ),
    );
    if (!reply) return false;
    const choices = blastersOf(groupsOf(reply)).flatMap(({ room_id, room_name, devices }) =>
      devices.map(({ _id, device_name }) => ({
        value: _id,
        label: room_name
          ? this.translate.instant('RemotePage.inRoom', { name: device_name, room: room_name })
          : device_name,
        room_id,
      })),
    );
    const text = (key: string) => this.translate.instant(key);
    const paired_ud = await this.alerts.showChoice(
      text('RemotePage.alertTitle1'),
      choices,
      undefined,
      text('common.cancel'),
      text('common.select'),
    );
    const chosen = choices.find(({ value }) => value === paired_ud);
    if (!chosen) return false;
    const { room_id } = chosen;
    const edit = { id: serverId(appliance), ...(room_id && { room_id }), paired_ud };
    return new Promise((done) =>
      this.data.postEditIrApp(
        edit,
        () => done(true),
        () => done(false),
      ),
    );
  }

  private asksToRetry(): Promise<boolean> {
    const text = (key: string) => this.translate.instant(key);
    return new Promise((answer) => {
      void this.alerts.showConfirm(
        text('common.unableToCommunicate'),
        text('common.unableToCommunicate2'),
        text('RemotePage.ok'),
        text('common.retry'),
        () => answer(false),
        () => answer(true),
        () => answer(false),
      );
    });
  }

  private hasGuide(): boolean {
    const { disable_epg } = brandFlags();
    const isDisabled =
      (this.platform.isAndroid && disable_epg?.android) || (this.platform.isIos && disable_epg?.ios);
    return !isDisabled;
  }
}
