import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { DataService } from '../../services/data/data.service';
import { EventsService } from '../../services/events.service';
import { LocalService } from '../../services/local.service';
import { ToastService } from '../../services/ui/toast.service';
import { thisScreen } from '../this-screen';

/** Stands over everything when the backend is lost, until a retry finds it or the user goes on without. */
@Component({
  selector: 'page-offline',
  templateUrl: './offline.page.html',
  styleUrl: './offline.page.css',
  imports: [IonButton, IonContent, IonSpinner, TranslatePipe],
})
export default class OfflinePage {
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  readonly screen = thisScreen();

  protected readonly show_offline_mode = !!this.local.getToken();
  protected retry_loading = false;

  protected async retry() {
    this.retry_loading = true;
    try {
      if ((await this.data.ping()) !== 'online') return;
      await this.screen.close();
      void this.toasts.bottomToast_Short(this.translate.instant('OfflinePage.onlineText'));
    } finally {
      this.retry_loading = false;
    }
  }

  protected async goOffline() {
    await this.screen.close();
    this.events.publish('qevo_internet', 'go_offline');
  }
}
