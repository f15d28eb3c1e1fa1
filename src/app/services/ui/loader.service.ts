import { Injectable, inject } from '@angular/core';
import { Overlays } from './overlays';

/**
 * The one blocking overlay. It stands for the pending operation: an overlay that closed by itself is forgotten only
 * by that operation's `dismiss`, and a `dismiss` that overtakes the opening still closes it. It covers the screen at
 * once, but shows itself only when the wait is long enough to notice (global.css).
 */
@Injectable({ providedIn: 'root' })
export class LoaderService {
  private readonly overlays = inject(Overlays);
  private loading?: Promise<HTMLIonLoadingElement>;

  showLoading(): Promise<HTMLIonLoadingElement> {
    return (this.loading ??= this.open());
  }

  async dismiss(): Promise<void> {
    const loading = this.loading;
    this.loading = undefined;
    await (await loading)?.dismiss();
  }

  private async open() {
    const overlay = await this.overlays.loader({
      duration: 40_000,
      backdropDismiss: true,
      spinner: 'crescent',
      animated: false,
    });
    await overlay.present();
    return overlay;
  }
}
