import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { WORKDAYS, isAtTime, isComplete, newDraft, newSchedule, storedForm } from '../../../model/schedules';
import type {
  CookingSupport,
  Recipe,
  ScheduleDraft,
  ScheduleKind,
  ScheduledAppliance,
  StoredSchedule,
} from '../../../model/schedules';
import { DataService } from '../../../services/data/data.service';
import type { RequestFailure } from '../../../services/data/http.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { ScheduleFormComponent } from '../shared/schedule-form.component';

const EXISTS = 'Schedule already exists';

/** Makes a schedule for a switch, a curtain or an appliance. */
@Component({
  selector: 'page-create-schedule',
  templateUrl: './create-schedule.page.html',
  imports: [ScheduleFormComponent, TranslatePipe],
})
export class CreateSchedulePage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  private readonly navigation = inject(NavigationService);

  @Input({ required: true }) switch!: ScheduledAppliance;
  @Input({ required: true }) type!: Exclude<ScheduleKind, 'ir'>;
  /** The appliance's schedules; the new one joins them. */
  @Input({ required: true }) current_schedules!: StoredSchedule[];
  @Input() recipes?: Recipe[];
  @Input() cooking_features_support?: CookingSupport;

  protected draft!: ScheduleDraft;
  protected readonly usualDays = WORKDAYS;
  protected readonly isComplete = isComplete;

  ngOnInit() {
    this.draft = newDraft(this.type);
  }

  protected createSchedule(confirmed?: { override: false }) {
    const { draft, cooking_features_support: features } = this;
    if (isAtTime(this.current_schedules, draft.time!)) {
      const [at, exists] = [this.text('scheduleAt'), this.text('alreadyPresent')];
      void this.toasts.bottomToast_Short(at + draft.time + exists);
      return;
    }
    const schedule = newSchedule(this.type, this.switch, draft, this.local.getCurrentHome(), features);
    this.data.postCreateSchedule(
      { ...schedule, ...confirmed },
      ({ scheduleId }) => {
        const stored = storedForm(scheduleId, schedule);
        this.current_schedules.push(stored);
        void this.navigation.close(stored);
        void this.toasts.bottomToast_Short(this.text('scheduleAdded'));
      },
      (failure) => this.askAgain(failure),
      { silent: true },
    );
  }

  /** Another member may have made a schedule for the same time: the user decides whether both are wanted. */
  private askAgain(failure: RequestFailure) {
    const message = String((failure.error as { message?: unknown } | null)?.message);
    if (!message.includes(EXISTS)) return;
    void this.alerts.showConfirm(
      EXISTS,
      message,
      this.translate.instant('common.cancel'),
      this.translate.instant('common.okay'),
      () => undefined,
      () => this.createSchedule({ override: false }),
    );
  }

  private text = (key: string): string => this.translate.instant(`CreateSchedulePage.${key}`);
}
