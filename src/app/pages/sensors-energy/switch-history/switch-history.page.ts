import { DatePipe } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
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
import { thisScreen } from '../../../core/this-screen';
import { featureToName } from '../../../model/appliances';
import type { UserDevice } from '../../../model/device';
import { factoryRecord } from '../../../model/home-devices';
import { serverId } from '../../../model/ids';
import { runningTime } from '../../../model/switch-channel';
import type { SwitchChannel } from '../../../model/switch-channel';
import { joinEvents, shownEvents } from '../../../model/switch-history';
import type { SwitchHistoryEvent } from '../../../model/switch-history';
import { dayText } from '../../../model/time';
import { readingOf } from '../../../services/data/reading';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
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
    ReadStateComponent,
    TimeFormatterPipe,
    ToggleValuePipe,
    TranslatePipe,
  ],
})
export default class SwitchHistoryPage {
  private readonly data = inject(DataService);
  readonly screen = thisScreen();

  @Input({ required: true }) switch!: Partial<SwitchChannel & UserDevice>;
  @Input() type: 'switch' | 'curtain' | 'cooking' | 'device' = 'switch';

  private readonly now = new Date();
  protected readonly max_chart_date = dayText(this.now);
  protected readonly min_chart_date = dayText(
    new Date(this.now.getFullYear(), this.now.getMonth(), this.now.getDate() - DAYS_KEPT),
  );
  protected chart_date = this.max_chart_date;
  protected readonly history = readingOf(() => this.read());

  constructor() {
    addIcons({ 'time-outline': timeOutline });
  }

  protected get name() {
    const { name, device_name } = this.switch;
    // An appliance is named by itself or by its factory record, as its opener has it.
    return name || device_name || factoryRecord(this.switch)?.device_name;
  }

  protected get hours() {
    return runningTime(this.switch);
  }

  private async read(): Promise<SwitchHistoryEvent[] | undefined> {
    let history: SwitchHistoryEvent[] | undefined;
    for (const source of this.sources) {
      const events = await this.ask(source);
      // A channel that can't be read takes nothing from what the others tell.
      if (!events) continue;
      history =
        this.type === 'device'
          ? joinEvents(history ?? [], events)
          : shownEvents(events, this.type === 'curtain');
    }
    return history;
  }

  /** What the backend keeps events of; an appliance has them for each channel and for its power. */
  private get sources(): Source[] {
    // Each kind of thing has the ids that its own history is kept under.
    const kept = this.switch as SwitchChannel & UserDevice;
    const { UDid, qd_id, device_id, switch_no, switch_appliances = [] } = kept;
    if (this.type !== 'device') {
      const id = this.type === 'switch' ? serverId(kept) : UDid;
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

  private async ask({ id, switch_no, device, switchName }: Source) {
    // The backend knows a day by its midnight in UTC.
    const day = Date.parse(this.chart_date);
    const events =
      this.type === 'curtain'
        ? await this.data.ask.getCurtainHistory(day, switch_no, device)
        : await this.data.ask.getSwitchHistory(id, day, switch_no, device);
    return switchName === undefined ? events : events?.map((event) => ({ ...event, switchName }));
  }
}
