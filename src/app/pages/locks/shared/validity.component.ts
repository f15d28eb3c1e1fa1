import { Component, Input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslatePipe } from '@ngx-translate/core';
import type { Validity, ValidityKind } from '../../../model/lock-credentials';
import { MomentFieldComponent } from './moment-field.component';

/** The choice of when something opens a lock: rows of a list. */
@Component({
  selector: 'lock-validity',
  templateUrl: './validity.component.html',
  styles: `
    :host {
      display: contents;
    }

    /* With large text the moments take several lines, and leave their labels room. */
    moment-field {
      max-width: calc(100% - 4.5em);
      text-align: center;
      white-space: normal;
    }
  `,
  imports: [FormsModule, IonItem, IonLabel, IonSelect, IonSelectOption, MomentFieldComponent, TranslatePipe],
})
export class ValidityComponent {
  @Input({ required: true }) label!: string;
  @Input({ required: true }) validity!: Validity;
  @Input() kinds: ValidityKind[] = ['permanent', 'timed'];
  /** The last day that can be the end, as 2036-12-23. */
  @Input() lastDay?: string;
}
