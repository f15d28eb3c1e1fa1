import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { roomNameFault } from '../../../model/rooms';
import type { Sending } from '../../../shared/sending/sending';
import { SendsDirective } from '../../../shared/sending/sending';
import { ToastService } from '../../../services/ui/toast.service';

/** What a room is called and what kind it is. A name that no room can have is told of, and not saved. */
@Component({
  selector: 'room-form',
  templateUrl: './room-form.component.html',
  styles: ':host { display: block; height: 100% }',
  imports: [
    FormsModule,
    IonButton,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonSelect,
    IonSelectOption,
    SendsDirective,
    TranslatePipe,
  ],
})
export class RoomFormComponent {
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);

  /** The screen's section of the texts. */
  @Input({ required: true }) section!: 'CreateRoomPage' | 'EditRoomPage';
  @Input({ required: true }) heading!: string;
  @Input({ required: true }) action!: string;
  @Input({ required: true }) types!: readonly string[];
  @Input({ required: true }) isReady!: boolean;
  @Input({ required: true }) name!: string;
  @Output() readonly nameChange = new EventEmitter<string>();
  @Input({ required: true }) type!: string | undefined;
  @Output() readonly typeChange = new EventEmitter<string>();
  @Input({ required: true }) saving!: Sending;
  @Output() readonly save = new EventEmitter<void>();

  protected submit() {
    if (!this.isReady) return;
    const fault = roomNameFault(this.name);
    if (!fault) return this.save.emit();
    const text = this.translate.instant(`${this.section}.${fault}`);
    void (fault === 'nameError' ? this.toasts.bottomToast_Short(text) : this.toasts.bottomToast_Long(text));
  }
}
