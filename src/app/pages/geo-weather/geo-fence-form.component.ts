import { Component, Input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslatePipe } from '@ngx-translate/core';
import type { GeofenceRecord } from '../../model/automations';
import { TRANSITION_NAMES } from '../../model/geofences';

/** When a place sets something off, how wide it is, and its name. It changes the host's record. */
@Component({
  selector: 'geo-fence-form',
  imports: [FormsModule, IonInput, IonSelect, IonSelectOption, TranslatePipe],
  template: `
    <ion-select
      fill="solid"
      interface="action-sheet"
      labelPlacement="start"
      [label]="'CreateGeoFencePage.transition' | translate"
      [placeholder]="'common.select' | translate"
      [cancelText]="'common.cancel' | translate"
      [interfaceOptions]="{ header: 'CreateGeoFencePage.transition' | translate }"
      [ngModel]="fence.transitionType"
      (ngModelChange)="choose($event)"
    >
      @for (text of transitions; track text; let at = $index) {
        <ion-select-option [value]="at + 1">{{ text }}</ion-select-option>
      }
    </ion-select>
    <ion-input
      fill="solid"
      labelPlacement="start"
      inputmode="numeric"
      [label]="radiusText"
      [(ngModel)]="fence.radius"
    />
    <ion-input
      fill="solid"
      labelPlacement="start"
      [label]="'common.name' | translate"
      [(ngModel)]="fence.name"
    />
  `,
})
export class GeoFenceFormComponent {
  @Input({ required: true }) fence!: Partial<GeofenceRecord>;
  /** Arriving, leaving, both. */
  @Input({ required: true }) transitions!: string[];
  @Input({ required: true }) radiusText!: string;

  protected choose(transitionType: number) {
    Object.assign(this.fence, { transitionType, name: TRANSITION_NAMES[transitionType] });
  }
}
