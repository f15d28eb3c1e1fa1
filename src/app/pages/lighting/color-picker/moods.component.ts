import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { addCircleOutline, remove, water } from 'ionicons/icons';
import type { MoodRecord } from '../../../model/lights';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { Sending } from '../../../shared/sending/sending';
import type { LightTarget } from './light-target';

const MOST = 8;

/** The named colours of a light or a group. */
@Component({
  selector: 'light-moods',
  templateUrl: './moods.component.html',
  styleUrl: './tiles.css',
  imports: [FormsModule, IonButton, IonIcon, IonInput, TranslatePipe],
})
export class MoodsComponent {
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('ColorPickerPage');

  @Input({ required: true }) light!: LightTarget;
  @Input() addMoodFlag = false;
  @Output() readonly addMoodFlagChange = new EventEmitter<boolean>();
  /** Carries the mood's colour. */
  @Output() readonly selected = new EventEmitter<string>();

  private readonly changing = new Sending();
  /** Since "Edit" was tapped. */
  private removed: MoodRecord[] = [];
  /** The list from which they were removed. Once it was read anew it is another one. */
  private edited?: MoodRecord[];
  protected isEditable = false;
  protected name = '';

  constructor() {
    addIcons({ 'add-circle-outline': addCircleOutline, remove, water });
  }

  protected get canAdd() {
    return !this.isEditable && this.light.moods.length < MOST;
  }

  protected editMoods = () =>
    this.changing.run(async () => {
      const { light, removed } = this;
      if (!(await light.readStored())) return;
      // Another phone has changed the list meanwhile: of that only what was removed here goes.
      if (light.moods !== this.edited)
        for (const { name, color } of removed) {
          const at = light.moods.findIndex((mood) => mood.name === name && mood.color === color);
          if (at >= 0) light.moods.splice(at, 1);
        }
      this.removed = [];
      this.edited = light.moods;
      this.isEditable = !this.isEditable;
      if (!this.isEditable) light.saveMoods();
    });

  protected selectMood({ color }: MoodRecord) {
    if (!this.isEditable) this.selected.emit(color);
  }

  protected removeMood(index: number) {
    this.removed.push(...this.light.moods.splice(index, 1));
  }

  protected addMood() {
    this.name = '';
    this.addMoodFlagChange.emit(true);
  }

  protected saveMood = () =>
    this.changing.run(async () => {
      const { light, name } = this;
      if (!name) return void this.toasts.topToast_Long(this.text('provideName'));
      const mood = { name, color: light.myColor };
      if (!(await light.readStored())) return;
      light.moods.push(mood);
      light.saveMoods();
      this.addMoodFlagChange.emit(false);
    });
}
