import { Component, Input, booleanAttribute } from '@angular/core';
import { RemoteKeyComponent } from './remote-key.component';

/** Four directions around "OK"; the thumb finds them without looking. What is put inside stands at its corners. */
@Component({
  selector: 'direction-ring',
  template: `
    <div>
      <remote-key class="up" sends="UP" icon="chevron-up" label="up" [always]="always" />
      <remote-key class="right" sends="RIGHT" icon="chevron-forward" label="right" [always]="always" />
      <remote-key class="left" sends="LEFT" icon="chevron-back" label="left" [always]="always" />
      <remote-key class="down" sends="DOWN" icon="chevron-down" label="down" [always]="always" />
      <remote-key class="centre" sends="ENTER" [or]="or" [always]="always">OK</remote-key>
    </div>
    <ng-content />
  `,
  styleUrl: './direction-ring.component.css',
  imports: [RemoteKeyComponent],
})
export class DirectionRingComponent {
  @Input({ transform: booleanAttribute }) always = false;
  /** What "OK" sends on a remote without "ENTER". */
  @Input() or?: string;
}
