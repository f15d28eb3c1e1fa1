import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { bulbOutline, checkmarkCircle, closeCircle, pencil, remove, toggleOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { withChanges } from '../../../model/changes';
import type { GroupControlRecord, GroupMember } from '../../../model/device';
import type { GroupControlCandidate, GroupType } from '../../../model/group-candidates';
import { isMemberOf, memberOf, unicastAddressOf } from '../../../model/group-members';
import { completeMembers, groupPickerInputs, sectionsByRoom } from '../../../model/switch-groups';
import { renewOnReturn } from '../../../services/data/reading';
import { BLEService } from '../../../services/links/ble.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending } from '../../../shared/sending/sending';
import { ApplianceIconComponent } from '../../../shared/appliance-icon/appliance-icon.component';
import { HomeGroups } from './home-groups';
import type { GroupDraft } from './home-groups';

/** The groups of the home's switches: made, changed and deleted here, and opened to be worked. */
@Component({
  selector: 'app-group-control',
  templateUrl: './group-control.page.html',
  styleUrl: './group-control.page.css',
  imports: [
    ApplianceIconComponent,
    ReadStateComponent,
    FormsModule,
    IonBackButton,
    IonButton,
    IonButtons,
    IonCheckbox,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonSelect,
    IonSelectOption,
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
  providers: [HomeGroups],
})
export default class GroupControlPage {
  private readonly alerts = inject(AlertService);
  private readonly ble = inject(BLEService);
  private readonly translate = inject(TranslateService);
  protected readonly groups = inject(HomeGroups);
  protected readonly navigation = inject(NavigationService);

  readonly given = this.navigation.given<{ switch_apps: GroupControlCandidate[] }>();
  protected readonly sections = sectionsByRoom(
    this.given.switch_apps,
    this.translate.instant('GroupControlPage.otherDevices'),
  );
  protected readonly types: { value: GroupType; text: string }[] = [
    { value: 'toggle', text: 'GroupControlPage.toggleAction' },
    { value: 'color', text: 'GroupControlPage.colorAction' },
    { value: 'regulator', text: 'GroupControlPage.regulatorAction' },
  ];

  protected readonly saving = new Sending();
  protected mode: 'list' | 'add' | 'edit' = 'list';
  /** The tiles offer to change and to delete their groups. */
  protected is_edit = false;
  /** The group that is being changed, as the list shows it until the change is saved. */
  private edit_group?: GroupControlRecord;
  protected name = '';
  protected group_type?: GroupType;
  protected room_id?: string;
  protected ticked = new Set<GroupControlCandidate>();
  /** Addresses of the mesh nodes that answer; nothing while they are being asked. */
  protected reached?: Set<number>;

  constructor() {
    addIcons({
      'bulb-outline': bulbOutline,
      'checkmark-circle': checkmarkCircle,
      'close-circle': closeCircle,
      pencil,
      remove,
      'toggle-outline': toggleOutline,
    });
    renewOnReturn(this.groups.list);
  }

  /** The rooms with what they have for a group of the chosen type. */
  protected get offered() {
    return this.sections
      .map((section) => ({
        ...section,
        devices: section.devices.filter(({ group_type }) => group_type === this.group_type),
      }))
      .filter(({ devices }) => devices.length);
  }

  protected isReached = (candidate: GroupControlCandidate) =>
    this.reached?.has(parseInt(unicastAddressOf(candidate) ?? '', 16));

  protected tick(candidate: GroupControlCandidate, isTicked: boolean) {
    if (isTicked) this.ticked.add(candidate);
    else this.ticked.delete(candidate);
  }

  protected addNewGroup() {
    this.mode = 'add';
    this.name = '';
    this.room_id = undefined;
    this.ticked.clear();
    if (this.given.switch_apps.some(({ gateway_qd_id }) => gateway_qd_id)) this.askNodes();
  }

  protected editGroup(listed: GroupControlRecord) {
    return this.saving.run(async () => {
      const group = await this.groups.find(listed);
      if (group) this.openForm(group);
    });
  }

  private openForm(group: GroupControlRecord) {
    this.mode = 'edit';
    this.edit_group = group;
    this.name = group.name;
    this.group_type = group.group_type;
    this.room_id = group.room_id ?? undefined;
    this.ticked = new Set(this.given.switch_apps.filter((candidate) => isMemberOf(candidate, group)));
  }

  protected save() {
    return this.saving.run(() => this.send());
  }

  private async send() {
    const { name, room_id, ticked } = this;
    const group_type = this.group_type!;
    const head = { name, group_type, room_id: room_id || null };
    const isSaved = await (this.mode === 'edit'
      ? this.change(this.edit_group!, head)
      : this.groups.create({ ...head, devices: this.members(group_type, (one) => ticked.has(one)) }));
    if (!isSaved) return;
    this.mode = 'list';
    this.is_edit = false;
  }

  /** What wasn't changed here since the group was `read` is as another phone has left it. */
  private async change(read: GroupControlRecord, edited: Omit<GroupDraft, 'devices'>): Promise<boolean> {
    const now = await this.groups.find(read);
    if (!now) return false;
    const head = withChanges(now, { ...read, room_id: read.room_id || null }, edited);
    const devices = this.members(head.group_type, (one) => {
      const isTicked = this.ticked.has(one);
      return isTicked === isMemberOf(one, read) ? isMemberOf(one, now) : isTicked;
    });
    // What joined there may not be offered here yet.
    const known = [...read.devices, ...this.given.switch_apps.map(memberOf)];
    const isNew = (member: GroupMember) =>
      !known.some(({ switch_appliance }) => switch_appliance === member.switch_appliance);
    devices.push(...now.devices.filter(isNew));
    return this.groups.edit(now, this.membersOf(now), { ...head, devices });
  }

  protected async confirmDelete(group: GroupControlRecord) {
    if (this.groups.deleting) return;
    const isMeant = await this.alerts.confirm({
      title: 'GroupControlPage.confirmDelete',
      message: 'GroupControlPage.confirmDeleteDesc',
      ok: 'common.delete',
    });
    const known = isMeant && (await this.groups.find(group));
    if (known && (await this.groups.delete(known, this.membersOf(known)))) this.is_edit = false;
  }

  protected async goToColorPicker(group: GroupControlRecord) {
    completeMembers(group, this.sections);
    const result = await this.navigation.open('ColorPickerPage', groupPickerInputs(group));
    if (result?.refresh) this.groups.list.load();
  }

  private members = (type: GroupType, isMeant: (candidate: GroupControlCandidate) => boolean) =>
    this.given.switch_apps.filter((one) => one.group_type === type && isMeant(one)).map(memberOf);

  private membersOf = (group: GroupControlRecord) =>
    this.members(group.group_type, (one) => isMemberOf(one, group));

  private askNodes() {
    this.reached = undefined;
    this.ble.BLEMeshonoffstatus(
      (nodes) => {
        const answering = nodes.filter(({ onlineState }) => onlineState !== 'OFFLINE');
        this.reached = new Set(answering.map(({ meshAddress }) => meshAddress));
      },
      (error) => {
        console.warn('No states of the mesh', error);
        this.reached = new Set();
      },
    );
  }
}
