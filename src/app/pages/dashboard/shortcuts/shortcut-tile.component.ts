import { Component, Input } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';

/** One shortcut: its icon comes as content. */
@Component({
  selector: 'button[shortcut-tile]',
  template: `
    <span class="icon"><ng-content /></span>
    <span class="texts">
      <strong>{{ name }}</strong>
      @for (detail of details; track $index) {
        <small>{{ detail }}</small>
      }
    </span>
    @if (isBusy) {
      <ion-spinner name="dots" aria-hidden="true" />
    }
  `,
  styleUrl: './shortcut-tile.component.css',
  imports: [IonSpinner],
  host: { type: 'button', '[class]': "'look-' + theme", '[attr.aria-busy]': '!!isBusy' },
})
export class ShortcutTileComponent {
  @Input({ required: true }) theme!: number;
  @Input({ required: true }) name!: string;
  @Input() details: (string | undefined)[] = [];
  @Input() isBusy?: boolean;
}
