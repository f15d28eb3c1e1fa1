import { Component, Input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import type { CameraAccess } from '../../../model/ip-cameras';

/** One of the four parts of an address, as the user fills it in. */
export interface AddressPart {
  part: number | string | null;
}

/** How a camera is reached in the home's network. What it is given changes in place as the user types. */
@Component({
  selector: 'camera-access',
  templateUrl: './camera-access.component.html',
  styleUrl: './camera-access.component.css',
  imports: [FormsModule, IonInput],
})
export class CameraAccessComponent {
  /** Empty for a camera whose address isn't known. */
  @Input({ required: true }) address!: AddressPart[];
  @Input({ required: true }) access!: CameraAccess;
}
