import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { CustomRemoteGroup, CustomRemoteRecord } from '../../../model/custom-remote';
import { isPowerKey } from '../../../model/remote-keys';
import { AnalyticsService } from '../../../services/analytics.service';
import { IrCommands } from '../../../services/commands/ir-commands.service';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending, SendsDirective } from '../../../shared/sending/sending';

/** Chosen keys of several appliances on one screen. */
@Component({
  selector: 'page-custom-remote',
  templateUrl: './custom-remote.page.html',
  styleUrls: ['../shared/key-buttons.css', './custom-remote.page.css'],
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class CustomRemotePage implements ViewWillEnter {
  private readonly analytics = inject(AnalyticsService);
  private readonly commands = inject(IrCommands);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();
  readonly given = this.navigation.given<{ remote_id: string }>();

  protected readonly remote = reading<CustomRemoteRecord>((ok, err) =>
    this.data.getCustomRemoteinDetail(this.local.getCurrentHome()!, this.given.remote_id, ok, err),
  );
  protected readonly opening = new Sending();
  protected readonly isPowerKey = isPowerKey;

  /** Back from the editor. */
  ionViewWillEnter() {
    if (this.remote.state !== 'waiting') this.remote.load();
  }

  protected get hasKeys() {
    return this.remote.value?.buttons.some(({ irapp, keys }) => irapp && keys.length);
  }

  /** Always through the cloud. Who must be told that the key wasn't sent has been. */
  protected triggerIr({ irapp }: CustomRemoteGroup, key: string) {
    if (!irapp?.paired_ud || !irapp.remote_codeset) return;
    this.commands.press(irapp, irapp.remote_codeset, key).then(
      () => this.analytics.trackEvent('custom remote', 'trigger', 'NA'),
      () => undefined,
    );
  }

  /** What is saved replaces all its keys: the editor begins with those that it has now. */
  protected goToEditRemote() {
    return this.opening.run(async () => {
      const home_id = this.local.getCurrentHome()!;
      const isEdit = await this.data.ask.getCustomRemoteinDetail(home_id, this.given.remote_id);
      if (!isEdit || !this.screen.isShown) return;
      await this.navigation.push('RemotesListPage', { isEdit, home_id });
    });
  }
}
