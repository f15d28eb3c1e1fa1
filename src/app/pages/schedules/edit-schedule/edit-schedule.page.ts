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
  storedForm,
  temperatures,
} from '../../../model/schedules';
import type {
  AirConditioner,
  CookingSupport,
  EditedAppliance,
  Recipe,
  ScheduleDraft,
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
export class EditSchedulePage implements OnInit, EditedAppliance {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('EditSchedulePage');
  readonly screen = thisScreen();

  /** The appliance's schedules; the edited one takes the place of the old one. */
  @Input({ required: true }) schedules!: StoredSchedule[];
  @Input({ required: true }) ind!: number;
  @Input({ required: true }) switch!: ScheduledAppliance;
  @Input() dimming_steps?: number | null;
  @Input() timer_create?: AirConditioner | null;
  @Input() recipes?: Recipe[];
  @Input() cooking_features_support?: CookingSupport;

  protected draft!: ScheduleDraft;
  protected temps: number[] = [];
  protected readonly isComplete = isComplete;
  protected readonly saving = new Sending();

  ngOnInit() {
    const schedule = this.schedules[this.ind];
    this.draft = draftOf(schedule, this.dimming_steps, this.recipes);
    if (isAcSchedule(schedule)) this.temps = temperatures(this.timer_create);
  }

  protected createSchedule() {
    const { draft, schedules, ind } = this;
    const old = schedules[ind];
    if (isAcSchedule(old) && lacksCodes(this.timer_create, draft))
      return this.alerts.tell('common.sorry', 'CreateTimerPage.noCodes');
    return this.saving.run(async () => {
      const edited = editedSchedule(old, draft, this);
      if ((await this.data.ask.postEditSchedule(edited)) === undefined) return;
      schedules[ind] = storedForm(old._id, edited);
      void this.toasts.bottomToast_Short(this.text('editSuccess'));
      await this.screen.close();
    });
  }
}
