import { Component, EventEmitter, Input, Output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonInput, IonSelect, IonSelectOption, IonTextarea } from '@ionic/angular';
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
