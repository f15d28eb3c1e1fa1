import { Component, Input, inject } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import type { ThisScreen } from '../../../core/this-screen';
import { cameraAddresses, cameraIdOf, makeCameraUrl } from '../../../model/ip-cameras';
import type { CameraRecord } from '../../../model/ip-cameras';
import { devicePicture } from '../../../model/room-tiles';
import { CAMERA_PROTOCOLS, CAMERA_TYPES } from '../../../model/tables/cameras';
import { streamPlayer } from '../../../native/stream-player';
import { tcpSocket } from '../../../native/tcp-socket';
import { DataService } from '../../../services/data/data.service';
import { visibleCameras } from '../../../services/data/visible-cameras';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import type { Words } from '../../../services/ui/alert.service';

/** A camera that is reached by its address: a tap shows what it sees. */
@Component({
  selector: 'ip-camera',
  template: `
    <div [class]="'device ' + card">
      <div class="frame"><img alt="" [src]="picture" /></div>
      <button type="button" class="name" (click)="goToCamera()">
        <span>{{ camera.name }}</span>
        @if (show_loader) {
          <ion-spinner name="crescent" />
        }
      </button>
    </div>
  `,
  styleUrls: ['./tile.css', './knob-card.css', './chart-card.css', './photo-card.css', './scene-card.css'],
  imports: [IonSpinner],
})
export class IpCameraComponent {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);

  @Input() theme = 1;
  @Input({ required: true }) camera!: CameraRecord;
  /** The page that shows the tile. */
  @Input({ required: true }) screen!: ThisScreen;

  protected show_loader = false;

  protected get card() {
    return ['knob-card', 'chart-card', 'photo-card', 'scene-card'][this.theme - 1];
  }

  protected get picture() {
    return devicePicture('HOME_CAM', this.theme);
  }

  protected async goToCamera() {
    if (this.show_loader) return;
    this.show_loader = true;
    const fault = await this.play();
    this.show_loader = false;
    if (fault) void this.alerts.tell(...fault);
  }

  /** Gives the heading and the text of what keeps the picture away. */
  private async play(): Promise<[title: Words, message: Words] | undefined> {
    const { camera_type, protocol = CAMERA_PROTOCOLS.RTSP } = this.camera;
    const { udp_auth_username, udp_auth_password } = this.camera;
    if (camera_type !== CAMERA_TYPES.URL_BASED)
      return ['common.error', { text: 'Camera cannot be opened, unknown camera type' }];
    const addresses = cameraAddresses(this.camera);
    if (!addresses.length)
      return ['common.unableToCommunicate', { text: 'Paired Device deleted, please reassign' }];
    const home = this.local.getCurrentHome()!;
    // Offline nobody could say, and the picture comes from the home's own network.
    const isOffline = this.local.getInternetStatus() === 'offline';
    const visible = isOffline ? undefined : visibleCameras(this.data, home).catch(() => []);
    const reached = await Promise.any(
      addresses.map(async (address) => {
        const { isConnected } = await tcpSocket.probe(address);
        return isConnected ? address : Promise.reject();
      }),
    ).catch(() => undefined);
    const isGone = reached && (await visible)?.every((each) => cameraIdOf(each) !== cameraIdOf(this.camera));
    // Whoever has gone elsewhere meanwhile doesn't want to see it any more, or may not.
    if (!this.screen.isShown || home !== this.local.getCurrentHome()) return undefined;
    if (!reached) return ['common.unableToCommunicate', 'common.unableToCommunicateCam'];
    if (isGone) return ['common.sorry', 'CameraDetailsPage.gone'];
    const { host, port } = reached;
    try {
      await streamPlayer.play({
        url: makeCameraUrl(protocol, host, port, udp_auth_username, udp_auth_password),
      });
      return undefined;
    } catch {
      return ['common.error', { text: 'Camera cannot be opened, try again later' }];
    }
  }
}
