import { DecimalPipe } from '@angular/common';
import { Component, ViewChild, inject } from '@angular/core';
import type { AfterViewInit } from '@angular/core';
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
import { readingOf, renewOnReturn } from '../../../services/data/reading';
import type { RequestOptions } from '../../../services/data/requests';
import { LocalService } from '../../../services/local.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { LightMarkComponent } from '../shared/light-mark.component';

/** All that switches something in the home by time. */
@Component({
  selector: 'page-sr-list',
  templateUrl: './sr-list.page.html',
  styleUrl: './sr-list.page.css',
  imports: [
    DecimalPipe,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    LightMarkComponent,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class SrListPage implements AfterViewInit {
  private readonly data = inject(DataService);
  private readonly home = inject(LocalService).getCurrentHome()!;
  @ViewChild(IonContent) private readonly content!: IonContent;

  protected readonly rooms = readingOf((options) => this.read(options));
  protected readonly timeOf = entryTime;
  protected readonly kindOf = entryKind;
  protected readonly stateOf = entryState;

  constructor() {
    renewOnReturn(this.rooms);
  }

  /** Nothing in the list takes the focus, so the list does: else a keyboard couldn't scroll it. */
  async ngAfterViewInit() {
    (await this.content.getScrollElement()).tabIndex = 0;
  }

  private async read(options?: RequestOptions): Promise<EntriesOfRoom[] | undefined> {
    const calls = this.data.by(options);
    const devices = await calls.getSboards(this.home, 'qevodevice,swappliance,room');
    if (!devices) return undefined;
    if (!devices.rooms || !devices.other_devices) return [];
    const entries = await calls.getAllSchedulesRoutines(this.home);
    return entries ? entriesByRoom(devices, entries) : undefined;
  }
}
