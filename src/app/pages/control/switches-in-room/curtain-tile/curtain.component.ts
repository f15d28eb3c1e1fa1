import { NgTemplateOutlet } from '@angular/common';
import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonRange } from '@ionic/angular/ion-range';
import type { RangeCustomEvent } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronForward, close, pause, play, settingsOutline } from 'ionicons/icons';
import { CurtainAct, curtainStem, takesPositions } from '../../../../model/curtains';
import type { Curtain } from '../../../../model/curtains';
import type { DeviceReachability } from '../../../../model/device';
import { NoSignalComponent } from '../../../../shared/no-signal/no-signal.component';

export interface CurtainTriggerEvent {
  i: Curtain;
  act: CurtainAct;
}

/** One curtain. It tells the room what the user wants and sends nothing itself. */
@Component({
  selector: 'curtain-box',
  templateUrl: './curtain.component.html',
  styleUrl: './curtain.component.css',
  imports: [IonIcon, IonRange, NgTemplateOutlet, NoSignalComponent, TranslatePipe],
})
export class CurtainComponent {
  @Input() theme = 1;
  @Input({ required: true }) item!: Curtain;
  @Input() sboards1X: Record<string, DeviceReachability> = {};
  @Input() phoneOnline = false;
  @Output() readonly triggerCurtainF = new EventEmitter<CurtainTriggerEvent>();
  @Output() readonly goToStatsF = new EventEmitter<Curtain>();

  protected readonly controls = [
    { act: CurtainAct.OPEN, icon: 'play', text: 'CurtainComponent.open' },
    { act: CurtainAct.STOP, icon: 'pause', text: 'CurtainComponent.pause' },
    { act: CurtainAct.CLOSE, icon: 'close', text: 'CurtainComponent.close' },
  ];
  protected readonly takesPositions = takesPositions;

  constructor() {
    addIcons({
      'chevron-forward': chevronForward,
      close,
      pause,
      play,
      'settings-outline': settingsOutline,
    });
  }

  protected get picture() {
    const { switch_type, appliance_type, icon_type } = this.item;
    const folder = this.theme > 2 ? 'stock3/' : '';
    return `assets/img/${folder}${curtainStem(switch_type === 'curtain' ? appliance_type : icon_type)}-bg.png`;
  }

  protected get canOpenSettings() {
    return this.phoneOnline || this.theme === 2;
  }

  protected get isReachable() {
    return !!this.sboards1X[this.item.device_id]?.on_available;
  }

  protected goTo({ detail, target }: RangeCustomEvent) {
    this.item.pos_value = Number(detail.value);
    this.trigger(CurtainAct.GO_TO);
    // Where the room has put it back at once, the binding has seen no change.
    setTimeout(() => (target.value = this.item.pos_value ?? 0));
  }

  protected trigger = (act: CurtainAct) => this.triggerCurtainF.emit({ i: this.item, act });
}
