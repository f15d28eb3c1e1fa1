import { Component, EventEmitter, Input, Output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { TranslatePipe } from '@ngx-translate/core';
import { QR_USECASES } from '../../model/tables/qr-tags';
import type { QrUsecase } from '../../model/tables/qr-tags';

/** What a printed code is used for, and what its owner tells of the thing that it is stuck on. */
@Component({
  selector: 'qr-use',
  templateUrl: './qr-use.component.html',
  styleUrl: './qr-use.component.css',
  imports: [FormsModule, IonInput, IonSelect, IonSelectOption, IonTextarea, TranslatePipe],
})
export class QrUseComponent {
  @Input({ required: true }) label!: string;
  @Input() usecase?: QrUsecase;
  @Output() readonly usecaseChange = new EventEmitter<QrUsecase>();
  /** Changed in place as the user types. */
  @Input({ required: true }) extra!: Record<string, string>;

  protected readonly usecases = QR_USECASES;
  protected readonly countOf = (length: number, most: number) => `${length}/${most}`;
}
