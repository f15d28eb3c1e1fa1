import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { book } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { serverId } from '../../../model/ids';
import { TvPower } from '../../../services/commands/tv-power.service';
import { DataService } from '../../../services/data/data.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { SetTopBoxRemoteComponent } from '../real-remote/layouts/set-top-box.component';
import { OpenRemote } from '../real-remote/open-remote';
import type { RemoteInputs } from '../real-remote/open-remote';
import { RemoteKeyComponent } from '../real-remote/remote-key.component';

/** The remote of a set-top box, over its TV guide. Closes with "left" when it makes way for another page. */
@Component({
  selector: 'page-remote-modal',
  templateUrl: './remote-modal.page.html',
  styleUrl: './remote-modal.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonHeader,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    RemoteKeyComponent,
    SetTopBoxRemoteComponent,
    TranslatePipe,
  ],
  providers: [OpenRemote],
})
export default class RemoteModalPage {
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly tvPower = inject(TvPower);
  protected readonly remote = inject(OpenRemote);
  readonly screen = thisScreen<'left'>();

  @Input() inputs: RemoteInputs = this.remote.inputs;
  /** What the guide's screens that dial numbers need. */
  @Input() dialling: object = {};

  protected readonly tvs = this.inputs.tv_data ?? [];
  /** The box's own TV, if it has one. The guide holds the same list. */
  protected readonly paired = (this.inputs.paired_tv ??= []);

  constructor() {
    addIcons({ book });
    this.screen.endsWith(() => this.remote.release());
  }

  protected openNumPad = () => void this.navigation.open('NumPadPage', this.dialling);
  protected openChannelList = () => void this.navigation.open('ChannelListPage', this.dialling);

  protected async goToExtraButtons() {
    await this.screen.close('left');
    this.remote.goToExtraButtons();
  }

  protected async goToTv(tv = this.paired[0]) {
    if (!tv?.qd_id || !tv.sb_id) return this.changeTv();
    await this.screen.close('left');
    await this.navigation.push('RealRemotePage', {
      codeset: tv.remote_codeset,
      device_id: tv.qd_id,
      sb_id: tv.sb_id,
      type: 'TV',
      ir_appliance_id: serverId(tv),
      remote_name: tv.name,
      comm_mode: 'online',
    });
  }

  protected async changeTv() {
    const tv = await this.tvPower.ask(this.tvs);
    if (!tv) return;
    const paired_appliance = { app_type: 'tv', appliance: serverId(tv) };
    const change = { id: this.inputs.ir_appliance_id, paired_appliance };
    if ((await this.data.ask.postEditIrApp(change)) === undefined) return;
    this.paired.splice(0, 1, tv);
    if (this.screen.isShown) await this.goToTv(tv);
  }
}
