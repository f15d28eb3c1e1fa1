import { Injectable } from '@angular/core';
import { trackingPermission } from '../native/updates';

/** Asks on iOS for the permission to track, once the user has had a moment with the app. */
@Injectable({ providedIn: 'root' })
export class TrackingPermissionService {
  init(delay: number) {
    setTimeout(() => this.ask().catch((error) => console.info('No tracking prompt:', error.message)), delay);
  }

  private async ask() {
    if ((await trackingPermission.trackingAvailable()).value) return;
    if (!(await trackingPermission.canRequestTracking()).value) return;
    const info = {
      primaryColor: '#000000',
      secondaryColor: '#000000',
      onPrimaryColor: '#000000',
      onSecondaryColor: '#000000',
      title: 'Tracking',
      text: '',
      subText: 'tracking permissiion',
      buttonTitle: 'Allow',
      reasons: [],
    };
    await trackingPermission.requestTracking({ info: JSON.stringify(info) });
  }
}
