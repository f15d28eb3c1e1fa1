import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { CodesetType } from '../../../model/infrared';
import {
  addSchedule,
  lacksCodes,
  newAcDraft,
  newAcSchedule,
  storedForm,
  temperatures,
} from '../../../model/schedules';
import type { AirConditioner, StoredSchedule } from '../../../model/schedules';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { Sending } from '../../../shared/sending/sending';
import { ScheduleFormComponent } from '../shared/schedule-form.component';

/** Makes a schedule that powers an air conditioner on or off. */
@Component({
  selector: 'page-create-timer',
  templateUrl: './create-timer.page.html',
  imports: [ScheduleFormComponent, TranslatePipe],
})
export default class CreateTimerPage implements OnInit, AirConditioner {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  readonly screen = thisScreen();

  @Input({ required: true }) sb_id!: string;
  @Input({ required: true }) device_id!: string;
  @Input({ required: true }) ir_appliance_id!: string;
  @Input() type?: CodesetType;
  @Input() power_codes?: AirConditioner['power_codes'];
  @Input() min_temp?: number;
  @Input() max_temp?: number;
  /** The air conditioner's schedules; the new one joins them. */
  @Input() timer_data: StoredSchedule[] = [];

  protected readonly draft = newAcDraft();
  protected temps: number[] = [];
  protected readonly saving = new Sending();

  ngOnInit() {
    this.temps = temperatures(this);
  }

  protected createTimer() {
    if (lacksCodes(this, this.draft)) return this.alerts.tell('common.sorry', 'CreateTimerPage.noCodes');
    return this.saving.run(async () => {
      const schedule = newAcSchedule(this, this.draft, this.local.getCurrentHome());
      const reply = await this.data.ask.postCreateTimer(schedule);
      if (!reply) return;
      addSchedule(this.timer_data, storedForm(reply.scheduleId, schedule));
      void this.toasts.topToast_Short('Schedule Created');
      await this.screen.close();
    });
  }
}
