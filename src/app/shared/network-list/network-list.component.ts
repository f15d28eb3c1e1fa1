import { Component, EventEmitter, Input, Output } from '@angular/core';
import { signalArcs } from '../../model/device-setup';
import type { ScannedNetwork } from '../../model/device-setup';

/** The Wi-Fi networks that a device sees, one of which it is to join. */
@Component({
  selector: 'network-list',
  templateUrl: './network-list.component.html',
  styleUrl: './network-list.component.css',
})
export class NetworkListComponent {
  @Input({ required: true }) networks!: ScannedNetwork[];
  @Input({ required: true }) label!: string;
  @Input() chosen?: ScannedNetwork | null;
  @Output() readonly choose = new EventEmitter<ScannedNetwork>();

  protected readonly arcsOf = ({ rssi }: ScannedNetwork) => signalArcs(rssi);
}
