import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import {
  WORKDAYS,
  addSchedule,
  isAtTime,
  isComplete,
  newDraft,
  newSchedule,
  storedForm,
} from '../../../model/schedules';
import type {
  CookingSupport,
  Recipe,
  ScheduleDraft,
  ScheduleKind,
  ScheduledAppliance,
  StoredSchedule,
} from '../../../model/schedules';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { failureAlert } from '../../../services/data/failure-text';
import type { RequestFailure } from '../../../services/data/http.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { Sending } from '../../../shared/sending/sending';
import { ScheduleFormComponent } from '../shared/schedule-form.component';

const EXISTS = 'Schedule already exists';

/** Makes a schedule for a switch, a curtain or an appliance. */
@Component({
  selector: 'page-create-schedule',
  templateUrl: './create-schedule.page.html',
  imports: [ScheduleFormComponent, TranslatePipe],
})
export default class CreateSchedulePage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('CreateSchedulePage');
  readonly screen = thisScreen<StoredSchedule>();

  @Input({ required: true }) switch!: ScheduledAppliance;
  @Input({ required: true }) type!: Exclude<ScheduleKind, 'ir'>;
  /** The appliance's schedules; the new one joins them. */
  @Input({ required: true }) current_schedules!: StoredSchedule[];
  @Input() recipes?: Recipe[];
  @Input() cooking_features_support?: CookingSupport;

  protected draft!: ScheduleDraft;
  protected readonly usualDays = WORKDAYS;
  protected readonly isComplete = isComplete;
  protected readonly saving = new Sending();

  ngOnInit() {
    this.draft = newDraft(this.type);
  }

  protected createSchedule() {
    const { time } = this.draft;
    if (isAtTime(this.current_schedules, time!)) {
      const [at, exists] = [this.text('scheduleAt'), this.text('alreadyPresent')];
      return this.toasts.bottomToast_Short(at + time + exists);
    }
    return this.saving.run(() => this.send());
  }

  private async send(confirmed?: { override: false }): Promise<void> {
    const { type, draft, cooking_features_support: features } = this;
    const schedule = newSchedule(type, this.switch, draft, this.local.getCurrentHome(), features);
    const failures: RequestFailure[] = [];
    const reply = await answerOf<{ scheduleId: string }>(
      (ok, err) => this.data.postCreateSchedule({ ...schedule, ...confirmed }, ok, err, { silent: true }),
      (failure) => failures.push(failure),
    );
    if (reply) {
      const stored = storedForm(reply.scheduleId, schedule);
      addSchedule(this.current_schedules, stored);
      void this.toasts.bottomToast_Short(this.text('scheduleAdded'));
      await this.screen.close(stored);
    } else if (failures.length && (await this.wantsBoth(failures[0]))) await this.send({ override: false });
  }

  /** Another member may have made a schedule for the same time: the user decides whether both are wanted. */
  private async wantsBoth(failure: RequestFailure): Promise<boolean> {
    const message = String((failure.error as { message?: unknown } | null)?.message);
    if (message.includes(EXISTS))
      return this.alerts.confirm({ title: { text: EXISTS }, message: { text: message }, ok: 'common.okay' });
    // Without a network the whole app says so.
    if (failure.status) {
      const [title, text] = failureAlert(failure);
      await this.alerts.tell({ text: title }, { text });
    }
    return false;
  }
}
