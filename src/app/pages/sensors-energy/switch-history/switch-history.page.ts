import { DatePipe } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { timeOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { featureToName } from '../../../model/appliances';
import type { UserDevice } from '../../../model/device';
import { factoryRecord } from '../../../model/home-devices';
import { serverId } from '../../../model/ids';
import { runningTime } from '../../../model/switch-channel';
import type { SwitchChannel } from '../../../model/switch-channel';
import { joinEvents, shownEvents } from '../../../model/switch-history';
import type { SwitchHistoryEvent } from '../../../model/switch-history';
import { dayText } from '../../../model/time';
import { DataService } from '../../../services/data/data.service';
import { TimeFormatterPipe, ToggleValuePipe } from '../../../shared/reading.pipes';
import { DayFieldComponent } from '../shared/day-field.component';

const DAYS_KEPT = 7;

interface Source {
  id: string;
  switch_no: number;
  device: string;
  switchName?: string;
}

/** What was done with a switch, a curtain or an appliance on one of the last days. */
@Component({
  selector: 'page-switch-history',
  templateUrl: './switch-history.page.html',
  styleUrl: './switch-history.page.css',
  imports: [
    DatePipe,
    DayFieldComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    TimeFormatterPipe,
    ToggleValuePipe,
    TranslatePipe,
  ],
})
export class SwitchHistoryPage implements OnInit {
  private readonly data = inject(DataService);
  protected readonly navigation = inject(NavigationService);

  @Input({ required: true }) switch!: SwitchChannel & UserDevice;
  @Input() type: 'switch' | 'curtain' | 'cooking' | 'device' = 'switch';

  private readonly now = new Date();
  protected readonly max_chart_date = dayText(this.now);
  protected readonly min_chart_date = dayText(
    new Date(this.now.getFullYear(), this.now.getMonth(), this.now.getDate() - DAYS_KEPT),
  );
  protected chart_date = this.max_chart_date;
  protected history_data: SwitchHistoryEvent[] = [];
  protected isLoaded = false;
  private asked = 0;

  constructor() {
    addIcons({ 'time-outline': timeOutline });
  }

  ngOnInit() {
    void this.getHistory();
  }

  protected get name() {
    const { name, device_name } = this.switch;
    // An appliance is named by itself or by its factory record, as its opener has it.
    return name || device_name || factoryRecord(this.switch)?.device_name;
  }

  protected get hours() {
    return runningTime(this.switch);
  }

  protected async getHistory() {
    const request = ++this.asked;
    this.history_data = [];
    this.isLoaded = false;
    for (const source of this.sources) {
      const events = await this.ask(source);
      // Another day may have been chosen meanwhile.
      if (request !== this.asked) return;
      this.history_data =
        this.type === 'device'
          ? joinEvents(this.history_data, events)
          : shownEvents(events, this.type === 'curtain');
    }
    this.isLoaded = true;
  }

  /** What the backend keeps events of; an appliance has them for each channel and for its power. */
  private get sources(): Source[] {
    const { UDid, qd_id, device_id, switch_no, switch_appliances = [] } = this.switch;
    if (this.type !== 'device') {
      const id = this.type === 'cooking' ? UDid : serverId(this.switch);
      return [{ id, switch_no, device: device_id }];
    }
    return [
      ...switch_appliances.map(({ _id, switch_no, feature }) => ({
        id: _id,
        switch_no,
        device: qd_id,
        switchName: featureToName(feature?.[0]?.id ?? 0),
      })),
      { id: '', switch_no: 0, device: qd_id, switchName: 'Power' },
    ];
  }

  /** Nothing when it fails, which was told where the request was made. */
  private ask({ id, switch_no, device, switchName }: Source): Promise<SwitchHistoryEvent[]> {
    // The backend knows a day by its midnight in UTC.
    const day = Date.parse(this.chart_date);
    return new Promise((resolve) => {
      const ok = (events: SwitchHistoryEvent[]) =>
        resolve(switchName === undefined ? events : events.map((event) => ({ ...event, switchName })));
      const err = () => resolve([]);
      if (this.type === 'curtain') this.data.getCurtainHistory(day, switch_no, device, ok, err);
      else this.data.getSwitchHistory(id, day, switch_no, device, ok, err);
    });
  }
}
