import { Component, ElementRef, EventEmitter, Input, Output, booleanAttribute, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonRange } from '@ionic/angular/ion-range';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, remove } from 'ionicons/icons';
import { constructActionString } from '../../model/action-sentence';
import { DIMMING_STEPS } from '../../model/dimmer';
import { isShown } from '../../model/home-devices';
import type { DeviceGroup, IrAppliance } from '../../model/ir-appliances';
import { delay_inSeconds } from '../../model/tables/common';
import {
  USUAL_TEMPERATURE,
  actionFaults,
  actionPayload,
  chosenRemote,
  chosenSwitch,
  curtainEntries,
  isComplete,
  isSameCurtain,
  newAction,
  stepTemperature,
  switchesOf,
  unpairedFault,
} from '../../model/workflow-actions';
import type {
  ActionDraft,
  ActionFault,
  ActionScene,
  CurtainEntry,
  WorkflowAction,
} from '../../model/workflow-actions';
import { LocalService } from '../../services/local.service';
import { AlertService } from '../../services/ui/alert.service';
import { ToggleValuePipe } from '../reading.pipes';
import { Sending, SendsDirective } from '../sending/sending';

const TYPES = [
  { type: 'switch', text: 'switchAction' },
  { type: 'regulate', text: 'regulateAction' },
  { type: 'ir', text: 'remoteAction' },
  { type: 'curtainAction', text: 'curtainAction' },
  { type: 'notification', text: 'notificationAction' },
  { type: 'scene', text: 'sceneAction' },
];

const PLACE_TYPES = TYPES.filter(({ type }) => type === 'switch' || type === 'scene');

/** An action as it is to be stored, with the draft that it was made from. */
export interface SavedAction {
  draft: ActionDraft;
  action: WorkflowAction;
}

/** Composes what an automation does. It changes the host's own list; the host stores what it emits. */
@Component({
  selector: 'app-actions',
  templateUrl: './actions.component.html',
  styleUrl: './actions.component.css',
  imports: [
    FormsModule,
    IonButton,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonRange,
    IonSelect,
    IonSelectOption,
    IonTextarea,
    IonToggle,
    SendsDirective,
    ToggleValuePipe,
    TranslatePipe,
  ],
})
export class ActionsComponent {
  private readonly alerts = inject(AlertService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly home = inject(LocalService);

  @Input({ required: true }) actions!: ActionDraft[];
  @Input({ required: true }) rooms!: DeviceGroup[];
  /** What each room offers. */
  @Input({ required: true }) remotes!: Record<string, IrAppliance[]>;
  @Input({ required: true }) scenes!: ActionScene[];
  /** Without it there is no button that saves the whole list: the host stores each action as it is saved. */
  @Input() saveButtonText?: string;
  /** The id of the room in which new actions start. */
  @Input() room?: string;
  /** Actions can wait; nothing is stored before the host saves, so they go without a question. */
  @Input() hasDelays = false;
  /** A place sets off scenes and switches only, and its actions go without a question. */
  @Input({ transform: booleanAttribute }) isForPlace = false;
  /** Even the last action can be deleted. */
  @Input({ transform: booleanAttribute }) canBeEmpty = false;
  /** Draws the eye to the first action. */
  @Input() highlight = false;
  @Input() saving = new Sending();
  @Output() readonly save = new EventEmitter<WorkflowAction[]>();
  @Output() readonly saveAnAction = new EventEmitter<SavedAction>();
  @Output() readonly deleteAnAction = new EventEmitter<ActionDraft>();

  private readonly curtains = new Map<object, CurtainEntry[]>();
  protected readonly delays = delay_inSeconds;
  protected readonly steps = DIMMING_STEPS;
  protected readonly usualTemperature = USUAL_TEMPERATURE;
  protected readonly chosenRemote = chosenRemote;
  protected readonly chosenSwitch = chosenSwitch;
  protected readonly isComplete = isComplete;
  protected readonly isSameCurtain = isSameCurtain;
  // The lists may have been read anew since something was chosen.
  protected readonly isSameRoom = (one?: DeviceGroup, other?: DeviceGroup) => one?.room_id === other?.room_id;
  protected readonly isSame = (one?: { _id: string }, other?: { _id: string }) => one?._id === other?._id;
  protected readonly stepTemperature = stepTemperature;

  constructor() {
    addIcons({ add, remove });
  }

  protected get types() {
    return this.isForPlace ? PLACE_TYPES : TYPES;
  }

  /** Devices outside rooms may come twice, the second time without an id. */
  protected get choosableRooms() {
    return this.rooms.filter(({ room_id }) => room_id);
  }

  /** What was chosen before it was hidden is still named. */
  protected appliancesOf({ type, room, app }: ActionDraft) {
    if (!room) return [];
    if (type === 'ir') return this.remotes[room.room_id ?? ''] ?? [];
    const switches = switchesOf(room).filter((channel) => isShown(channel) || channel._id === app?._id);
    return type === 'switch' ? switches : switches.filter(({ switch_type }) => switch_type === 'regulator');
  }

  protected curtainsOf({ room, curtain: chosen }: ActionDraft) {
    if (!room) return [];
    const known = this.curtains.get(room) ?? curtainEntries(room);
    this.curtains.set(room, known);
    return known.filter((curtain) => isShown(curtain) || isSameCurtain(curtain, chosen));
  }

  protected chooseRoom(draft: ActionDraft, room: DeviceGroup) {
    draft.room = room;
    // The type may be changed afterwards.
    draft.curtain = draft.app = null;
  }

  protected setDelay(draft: ActionDraft, seconds: number) {
    draft.isDelayedAction = seconds > 0;
    draft.delayInSeconds = seconds;
  }

  protected addAction() {
    this.actions.push(newAction(this.rooms.findLast(({ room_id }) => room_id && room_id === this.room)));
    setTimeout(() =>
      this.element.nativeElement
        .querySelector('section:last-of-type')
        ?.scrollIntoView({ block: 'nearest', behavior: 'smooth' }),
    );
  }

  protected saveAction(draft: ActionDraft) {
    const fault = unpairedFault(draft);
    if (fault) return this.tell(fault);
    if (draft.type === 'regulate') draft.sw_level ||= 1;
    const { action_str, clear } = constructActionString(draft, true);
    if (!clear) return;
    draft.action_string = action_str;
    draft.form = false;
    const action = actionPayload(draft, this.home.getCurrentHome());
    if (action) this.saveAnAction.emit({ draft, action });
  }

  protected async deleteAction(draft: ActionDraft) {
    const question = { title: 'NewTriggerPage.deleteActionTitle', ok: 'common.okay' } as const;
    if (!this.hasDelays && !this.isForPlace && !(await this.alerts.confirm(question))) return;
    this.deleteAnAction.emit(draft);
    this.actions.splice(this.actions.indexOf(draft), 1);
  }

  protected saveAll() {
    if (!this.actions.length)
      return void this.alerts.tell('NewTriggerPage.invalid', 'NewTriggerPage.atleastOneAction');
    const faults = actionFaults(this.actions);
    faults.forEach((fault) => this.tell(fault));
    if (faults.length) return;
    const home = this.home.getCurrentHome();
    this.save.emit(this.actions.map((draft) => actionPayload(draft, home)).filter((action) => !!action));
  }

  private tell({ header, message }: ActionFault) {
    void this.alerts.tell({ text: header }, { text: message });
  }
}
