import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'show-password',
  template: `
    <ion-checkbox
      labelPlacement="end"
      justify="start"
      [checked]="shown"
      (ionChange)="shownChange.emit($event.detail.checked)"
    >
      {{ text | translate }}
    </ion-checkbox>
  `,
  styles: 'ion-checkbox { padding: 10px 0 }',
  imports: [IonCheckbox, TranslatePipe],
})
export class ShowPasswordComponent {
  @Input() text = 'common.seePassword';
  @Input() shown = false;
  @Output() readonly shownChange = new EventEmitter<boolean>();
}
