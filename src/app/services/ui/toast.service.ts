import { Injectable, inject } from '@angular/core';
import type { ToastOptions } from '@ionic/angular';
import { Overlays, lowestBar } from './overlays';

const SHORT = 1500;
const LONG = 2500;

/** Short messages that go away by themselves. */
@Injectable({ providedIn: 'root' })
export class ToastService {
  private readonly overlays = inject(Overlays);

  topToast_Short = (message: string) => this.show({ message, position: 'top', duration: SHORT });
  topToast_Long = (message: string) => this.show({ message, position: 'top', duration: LONG });
  bottomToast_Short = (message: string, duration = SHORT) =>
    this.show({ message, position: 'bottom', duration, cssClass: 'toastClass' });
  bottomToast_Long = (message: string) => this.show({ message, position: 'bottom', duration: LONG });

  private async show(options: ToastOptions): Promise<void> {
    // A message lies in the way of nothing: neither of the tabs nor of the button that comes next.
    // Below an open question nothing can be tapped, so there the lower edge is free. One that fades lets taps through.
    const question = document.querySelector('ion-alert:not([style*="pointer-events: none"])');
    const isFree = options.position !== 'bottom' || !!question;
    const positionAnchor = isFree ? undefined : lowestBar();
    const toast = await this.overlays.toast({ ...options, positionAnchor });
    await toast.present();
  }
}
