import { Injectable, inject } from '@angular/core';
import type { GroupControlRecord, GroupMember } from '../../../model/device';
import type { GroupType } from '../../../model/group-candidates';
import {
  hasHelper,
  isInMesh,
  meshDifference,
  needsMesh,
  nextGroupAddress,
  subscriptionsOf,
  unicastAddressOf,
} from '../../../model/group-members';
import type { MeshNetwork } from '../../../model/mesh';
import { isEmptyObject } from '../../../model/objects';
import { delay } from '../../../model/time';
import { AnalyticsService } from '../../../services/analytics.service';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { BLEService } from '../../../services/links/ble.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import type { TextKey } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';

/** What a form says of a group. */
export interface GroupDraft {
  name: string;
  group_type: GroupType;
  room_id: string | null;
  devices: GroupMember[];
}

const BLE_COMMANDS = { ADD_TO_GRP: 0, REMOVE_FROM_GRP: 1 } as const;

/** A node needs a moment between two changes. */
const PAUSE = 500;

/** The groups of the current home: at the backend, and for their members in the Bluetooth mesh there too. */
@Injectable()
export class HomeGroups {
  private readonly alerts = inject(AlertService);
  private readonly analytics = inject(AnalyticsService);
  private readonly backend = inject(DataService);
  private readonly ble = inject(BLEService);
  private readonly local = inject(LocalService);
  private readonly text = textsOf('GroupControlPage');

  all: GroupControlRecord[] = [];
  /** Until it has been read nobody knows which addresses of the mesh are taken. */
  readonly list = reading<GroupControlRecord[]>((ok, err, options) =>
    this.backend.getGroupControls(this.home, (groups) => ok((this.all = groups)), err, {
      loader: false,
      ...options,
    }),
  );
  deleting?: GroupControlRecord;

  /** A group as the home has it now; nothing for one that is gone or can't be read, which the user has been told. */
  async find({ _id }: GroupControlRecord): Promise<GroupControlRecord | undefined> {
    const groups = await this.readAll();
    const group = groups?.find((group) => group._id === _id);
    if (groups && !group) void this.alerts.tell('common.sorry', 'common.deletedElsewhere');
    return group;
  }

  /** False when the group couldn't be made; the user has been told. So with the other changes. */
  async create({ room_id, ...group }: GroupDraft): Promise<boolean> {
    if (!this.hasEnough(group.devices)) return false;
    const body = { ...group, home_id: this.home };
    if (needsMesh(group.devices)) {
      const address = await this.newAddress();
      if (!address) return false;
      if (!(await this.join(group.devices, group.group_type, address)))
        return this.fail('GroupControlPage.couldNotCreateGrp');
      const helpers = group.devices.some((member) => isInMesh(member) && hasHelper(group.group_type, member));
      Object.assign(body, {
        group_info: { address, name: group.name, parentAddress: '0000' },
        helper_groups: helpers ? [String(parseInt(address, 16) + 1)] : undefined,
      });
    } else Object.assign(body, { room_id });
    if ((await this.backend.ask.postCreateGroupControl(body)) === undefined) return false;
    this.analytics.trackEvent('group control', 'create', group.group_type);
    this.list.load();
    return true;
  }

  /** `before` are the members as the home knows them now. */
  async edit(
    known: GroupControlRecord,
    before: GroupMember[],
    { room_id, ...group }: GroupDraft,
  ): Promise<boolean> {
    const { devices, group_type } = group;
    if (!this.hasEnough(devices)) return false;
    const added = withoutDevicesOf(known.devices, devices);
    const removed = withoutDevicesOf(devices, before);
    const address = known.mesh_group?.address;
    const isDone =
      (await this.join(added, group_type, address)) && (await this.leave(removed, known.group_type, address));
    if (!isDone) return this.fail('GroupControlPage.couldNotEditGrp');
    const body = { group_control_id: known._id, ...group, home_id: this.home };
    const mesh = { mesh_devices: devices, mesh_devices_diff: meshDifference(added, removed) };
    Object.assign(body, needsMesh(devices) ? mesh : { room_id });
    if ((await this.backend.ask.postEditGroupControl(body)) === undefined) return false;
    this.list.load();
    return true;
  }

  async delete(group: GroupControlRecord, members: GroupMember[]): Promise<boolean> {
    this.deleting = group;
    try {
      if (needsMesh(members)) {
        const info = await this.backend.quietly.getMeshInfo(this.home);
        if (!info || isEmptyObject(info)) return false;
        if (!(await this.leave(members, group.group_type, group.mesh_group?.address)))
          return this.fail('GroupControlPage.deletefailedDesc', 'GroupControlPage.deletefailed');
      }
      const group_control_id = group._id;
      const reply = await this.backend.ask.postDeleteGroupControlGroup({ group_control_id });
      if (reply === undefined) return false;
    } finally {
      this.deleting = undefined;
    }
    this.all = this.all.filter(({ _id }) => _id !== group._id);
    this.ble
      .BLEMeshupdateMeshInfoFromServer(this.home)
      .catch((error) => console.warn('The mesh was not read again', error));
    return true;
  }

  /** Another phone may have changed the groups since they were listed. */
  private async readAll() {
    const groups = await this.backend.ask.getGroupControls(this.home);
    return groups && (this.all = groups);
  }

  private get home() {
    return this.local.getCurrentHome() ?? '';
  }

  private hasEnough({ length }: GroupMember[]): boolean {
    const fault = 'GroupControlPage.switchAppsrequiredDesc';
    return length >= 2 || this.fail(fault, 'GroupControlPage.switchAppsrequired');
  }

  /** Nothing for a phone that knows no mesh; the user has been told. */
  private async newAddress(): Promise<string | undefined> {
    if (!(await this.readAll())) return undefined;
    try {
      const network: MeshNetwork = JSON.parse(await this.ble.BLEMeshGetMeshInfo());
      if (!isEmptyObject(network)) return nextGroupAddress(network, this.all);
    } catch (error) {
      console.warn('The mesh could not be read', error);
    }
    const reason = `${this.text('noMeshFound')} ENMCG01`;
    void this.alerts.tell('GroupControlPage.couldNotCreateGrp', { text: reason });
    return undefined;
  }

  /** Has the members' nodes listen to the group. The first one that doesn't ends it. */
  private async join(members: GroupMember[], type: GroupType, address: string | undefined): Promise<boolean> {
    for (const member of members.filter(isInMesh))
      if (!(await this.isTold(member, BLE_COMMANDS.ADD_TO_GRP, type, address))) return false;
    return true;
  }

  /** A node that can't be told goes on listening, so the group must stay; the others leave all the same. */
  private async leave(
    members: GroupMember[],
    type: GroupType,
    address: string | undefined,
  ): Promise<boolean> {
    let haveLeft = true;
    for (const member of members.filter(isInMesh))
      if (!(await this.isTold(member, BLE_COMMANDS.REMOVE_FROM_GRP, type, address))) haveLeft = false;
    return haveLeft;
  }

  private isTold = (...order: Parameters<HomeGroups['tell']>): Promise<boolean> =>
    this.tell(...order).catch((error) => {
      console.warn('A node was not told of its group', error);
      return false;
    });

  private async tell(member: GroupMember, command: number, type: GroupType, address = ''): Promise<boolean> {
    const [node, group] = [unicastAddressOf(member) ?? '', address].map((text) => parseInt(text, 16));
    if (!node || !group) throw new Error('A node or a group without an address');
    const answers: string[] = [];
    for (const subscription of subscriptionsOf(type, member, group)) {
      if (answers.length) await delay(PAUSE);
      const { model, element } = subscription;
      answers.push(await this.ble.addDeviceToGroup(node, subscription.group, command, model, element));
    }
    return answers.every((answer) => answer === 'successgroup');
  }

  private fail(message: TextKey, title: TextKey = 'GroupControlPage.alert'): false {
    void this.alerts.tell(title, message);
    return false;
  }
}

/** Those whose device, which is one node of the mesh, has no switch among `others`. */
const withoutDevicesOf = (others: readonly GroupMember[], members: readonly GroupMember[]) =>
  members.filter((member) => !others.some(({ ud_id }) => ud_id === member.ud_id));
