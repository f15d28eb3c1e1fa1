/*
 * Offers two ways on from a blocked start: a link to the store of the current platform, and
 * another request for the metadata, which closes the screen once maintenance is over.
 */
import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { build } from '../../model/build-settings';
import { openInSystemBrowser } from '../../native/browser';
import { Platform } from '../../native/platform';
import { DataService } from '../../services/data/data.service';
import type { AppMetadata } from '../../services/meta.service';
import { thisScreen } from '../this-screen';

/** Bars the way into an app that must be updated first, or whose backend is under maintenance. */
@Component({
  selector: 'page-update',
  templateUrl: './update.page.html',
  styleUrl: './update.page.css',
  imports: [IonButton, IonContent, TranslatePipe],
})
export default class UpdatePage {
  private readonly data = inject(DataService);
  private readonly platform = inject(Platform);

  /**
   * `thisScreen` calls `inject`, so it has to run while the component is being created, as a field
   * initializer does.
   */
  readonly screen = thisScreen();
  @Input() server_maintenance = false;
  protected retry_loading = false;

  protected goToStore() {
    const links = build.DConsts.store_links;
    // In a mobile browser, or where no link is set for the platform, the address falls back to
    // '#'.
    openInSystemBrowser((this.platform.name !== 'mobileweb' && links?.[this.platform.name]) || '#');
  }

  protected retryMeta() {
    this.retry_loading = true;
    this.data.getMeta(
      (meta) => {
        this.retry_loading = false;
        // An empty answer, or one whose flag is still 1, leaves the screen standing so that the
        // user can try again.
        if (meta && (meta as AppMetadata).server_maintenance !== 1) void this.screen.close();
      },
      () => (this.retry_loading = false),
    );
  }
}
