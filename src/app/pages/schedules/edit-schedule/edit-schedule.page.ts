import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import {
  draftOf,
  editedSchedule,
  isAcSchedule,
  isComplete,
  lacksCodes,
  listedUnder,
  renewedDraft,
  replaceSchedule,
  storedForm,
  temperatures,
} from '../../../model/schedules';
import type {
  AirConditioner,
  CookingSupport,
  EditedAppliance,
  Recipe,
  ScheduleDraft,
  ScheduleKind,
  ScheduledAppliance,
  StoredSchedule,
} from '../../../model/schedules';
import { DataService } from '../../../services/data/data.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { Sending } from '../../../shared/sending/sending';
import { ScheduleFormComponent } from '../shared/schedule-form.component';

/** Changes a schedule of any kind. */
@Component({
  selector: 'page-edit-schedule',
  templateUrl: './edit-schedule.page.html',
  imports: [ScheduleFormComponent, TranslatePipe],
})
export default class EditSchedulePage implements OnInit, EditedAppliance {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('EditSchedulePage');
  readonly screen = thisScreen();

  /** The appliance's schedules; the edited one takes the place of the old one. */
  @Input({ required: true }) schedules!: StoredSchedule[];
  @Input({ required: true }) ind!: number;
  @Input({ required: true }) switch!: ScheduledAppliance;
  @Input({ required: true }) type!: ScheduleKind;
  @Input() dimming_steps?: number | null;
  @Input() timer_create?: AirConditioner | null;
  @Input() recipes?: Recipe[];
  @Input() cooking_features_support?: CookingSupport;

  /** The schedule as the form was filled from it. */
  private read!: StoredSchedule;
  protected draft!: ScheduleDraft;
  protected temps: number[] = [];
  protected readonly isComplete = isComplete;
  protected readonly saving = new Sending();

  ngOnInit() {
    this.read = this.schedules[this.ind];
    this.draft = this.draftOf(this.read);
    if (isAcSchedule(this.read)) this.temps = temperatures(this.timer_create);
  }

  private draftOf = (schedule: StoredSchedule) => draftOf(schedule, this.dimming_steps, this.recipes);

  protected createSchedule() {
    const { read, schedules, timer_create } = this;
    return this.saving.run(async () => {
      // Another phone may have paused or changed it.
      const all = await this.data.ask.getSchedules(...listedUnder(this.type, this.switch));
      if (!all) return;
      const now = all.find(({ _id }) => _id === read._id);
      if (!now) return this.alerts.tell('common.sorry', 'common.deletedElsewhere');
      const draft = renewedDraft(this.draftOf(now), this.draftOf(read), this.draft);
      if (isAcSchedule(now) && lacksCodes(timer_create, draft))
        return this.alerts.tell('common.sorry', 'CreateTimerPage.noCodes');
      const edited = editedSchedule(now, draft, this);
      if ((await this.data.ask.postEditSchedule(edited)) === undefined) return;
      replaceSchedule(schedules, read, storedForm(read._id, edited));
      void this.toasts.bottomToast_Short(this.text('editSuccess'));
      await this.screen.close();
    });
  }
}
