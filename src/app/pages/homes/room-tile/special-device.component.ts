import { Component, Input, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { chevronForward, cubeOutline, notificationsOutline } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import type { ThisScreen } from '../../../core/this-screen';
import { devicePicture } from '../../../model/room-tiles';
import type { DeviceTile, LockGateway } from '../../../model/room-tiles';
import { TY_HOME_CAM } from '../../../model/tables/device-types';
import { TyService } from '../../../services/links/ty.service';
import { DeviceOpener, screenOf } from '../../../shared/device-opener.service';

/** A device outside the rooms that has a screen of its own. Without that screen the tile only shows the device. */
@Component({
  selector: 'special-device',
  templateUrl: './special-device.component.html',
  styleUrls: ['./tile.css', './knob-card.css', './chart-card.css', './photo-card.css', './scene-card.css'],
  imports: [IonIcon, IonSpinner, TranslatePipe],
})
export class SpecialDeviceComponent {
  private readonly navigation = inject(NavigationService);
  private readonly opener = inject(DeviceOpener);
  private readonly ty = inject(TyService);

  @Input() theme = 1;
  @Input({ required: true }) item!: DeviceTile;
  @Input() qevoInternet: string | null = 'online';
  @Input() gatewayList: LockGateway[] = [];
  /** The page that shows the tile. */
  @Input({ required: true }) screen!: ThisScreen;

  protected show_loader = false;

  constructor() {
    addIcons({
      'chevron-forward': chevronForward,
      'cube-outline': cubeOutline,
      'notifications-outline': notificationsOutline,
    });
  }

  protected get card() {
    return ['knob-card', 'chart-card', 'photo-card', 'scene-card'][this.theme - 1];
  }

  protected get picture() {
    return devicePicture(this.item.type, this.theme);
  }

  protected get isCamera() {
    return !!TY_HOME_CAM[this.item.type];
  }

  protected get canOpen() {
    return this.isCamera ? this.ty.isTyEnabled() : !!screenOf(this.item);
  }

  protected open() {
    if (this.isCamera) return void this.goToDoorBell();
    void this.opener.open(this.item, this.gatewayList);
  }

  protected openAlerts() {
    void this.navigation.push('TyNotificationsPage', { devId: String(this.item.meta?.['ty_dev_id']) });
  }

  /** The live view is the partner's own; what fails there is logged. */
  private async goToDoorBell() {
    if (this.show_loader) return;
    const { meta, type: deviceType } = this.item;
    const end = () => (this.show_loader = false);
    this.show_loader = true;
    try {
      await this.ty.listDevices(String(meta?.['ty_home_id']));
      // Whoever has gone elsewhere meanwhile doesn't want to see the door any more.
      const device = { devId: String(meta?.['ty_dev_id']), deviceType };
      await this.ty.startCameraLivePlay(device, end, end, this.screen);
    } catch {
      end();
    }
  }
}
