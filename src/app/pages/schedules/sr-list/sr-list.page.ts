import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { entriesByRoom, entryKind, entryState, entryTime } from '../../../model/timed-entries';
import type { EntriesOfRoom } from '../../../model/timed-entries';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { LightMarkComponent } from '../shared/light-mark.component';

/** All that switches something in the home by time. */
@Component({
  selector: 'page-sr-list',
  templateUrl: './sr-list.page.html',
  styleUrl: './sr-list.page.css',
  imports: [
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    LightMarkComponent,
    TranslatePipe,
  ],
})
export class SrListPage {
  private readonly data = inject(DataService);
  private readonly home = inject(LocalService).getCurrentHome();

  protected rooms: EntriesOfRoom[] = [];
  protected readonly timeOf = entryTime;
  protected readonly kindOf = entryKind;
  protected readonly stateOf = entryState;

  constructor() {
    this.getDevicesFromServer();
  }

  private getDevicesFromServer() {
    this.data.getSboards(
      this.home,
      'qevodevice,swappliance,room',
      (devices) => {
        if (!devices.rooms || !devices.other_devices) return;
        this.data.getAllSchedulesRoutines(
          this.home!,
          (entries) => (this.rooms = entriesByRoom(devices, entries ?? [])),
          (failure) => console.warn('The schedules were not read', failure.status),
        );
      },
      undefined,
      { loader: false },
    );
  }
}
