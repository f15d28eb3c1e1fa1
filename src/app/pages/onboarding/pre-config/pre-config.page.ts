import { Component, DestroyRef, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { bulb } from 'ionicons/icons';
import { interval, take } from 'rxjs';
import type { SetupSteps } from '../../../core/setups.service';
import { thisScreen } from '../../../core/this-screen';
import type { DeviceTypeRecord } from '../../../model/device';
import {
  DEVICE_TYPE_AFTER_RESET_PATTERN_TYPES,
  DEVICE_TYPE_RESET_PATTERN_TYPES,
} from '../../../model/tables/device-types';
import { AlertService } from '../../../services/ui/alert.service';
import { StepHeaderComponent } from '../../../shared/step-header/step-header.component';

/** Tells how a device of the partner cloud is made ready for pairing, and asks whether it shows that it is. */
@Component({
  selector: 'app-pre-config',
  templateUrl: './pre-config.page.html',
  styleUrls: ['../reset-pictures.css', '../../../shared/setup-screens.css', './pre-config.page.css'],
  imports: [IonButton, IonContent, IonFooter, IonIcon, IonToolbar, StepHeaderComponent, TranslatePipe],
})
export default class PreConfigPage implements OnInit {
  private readonly alerts = inject(AlertService);
  private readonly destroyed = inject(DestroyRef);
  readonly screen = thisScreen();

  @Input({ required: true }) type_details!: DeviceTypeRecord;
  @Input({ required: true }) homeId!: string;
  @Input() step_no?: number;
  @Input({ required: true }) PROCESS_MODALS!: SetupSteps;

  protected readonly resets = DEVICE_TYPE_RESET_PATTERN_TYPES;
  protected readonly signs = DEVICE_TYPE_AFTER_RESET_PATTERN_TYPES;
  protected inner_step: 1 | 2 = 1;
  protected isSwitchOn = false;

  constructor() {
    addIcons({ bulb });
  }

  ngOnInit() {
    interval(1000)
      .pipe(take(11), takeUntilDestroyed(this.destroyed))
      .subscribe(() => (this.isSwitchOn = !this.isSwitchOn));
  }

  protected get reset() {
    return this.type_details.base_device_type?.reset_pattern;
  }

  protected cancel() {
    if (this.inner_step === 2) this.inner_step = 1;
    else void this.PROCESS_MODALS.ask();
  }

  protected noBlink() {
    this.inner_step = 1;
    void this.alerts.tell('common.pleaseTryAgain', { text: '' });
  }

  protected goToWifi() {
    const { homeId: home_id, step_no } = this;
    void this.PROCESS_MODALS.open('FlashModeOnePage', { home_id, step_no: step_no && step_no + 1 });
  }
}
