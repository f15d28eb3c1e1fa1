import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { closeCircle } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { NO_CODESET } from '../../../model/codeset-test';
import type { CodesetChoice } from '../../../model/codeset-test';
import { SET_TOP_BOX } from '../../../model/ir-appliances';
import type { IrAppliance } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { ToastService } from '../../../services/ui/toast.service';

interface State {
  mode: 'create' | 'edit';
  name: string;
  type: string;
  /** The blaster: its registration and its hardware id. */
  ud: string;
  device: string;
  home_id: string;
  /** Of a new appliance. */
  room_id: string;
  remotes_tab: boolean;
  /** Of one that is changed. */
  _id: string;
  brand: string;
  codeset: string | null;
  appliance: IrAppliance;
}

/** Gives an appliance its brand and the codes that it listens to, and saves it. */
@Component({
  selector: 'page-configure-remote',
  templateUrl: './configure-remote.page.html',
  styleUrl: '../blasters/forms.css',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class ConfigureRemotePage implements ViewWillEnter {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);

  protected readonly state = this.navigation.state<State>();
  protected readonly guideOnly = NO_CODESET.GUIDE_ONLY;
  protected brand = this.state.brand;
  /** The test of codesets writes into this very list. */
  protected readonly codeset: CodesetChoice = [this.state.codeset || this.standInForCodeset()];
  private swipeStart = 0;

  constructor() {
    addIcons({ 'close-circle': closeCircle });
  }

  ionViewWillEnter() {
    // After a reload nothing is known of the appliance any more.
    if (!this.state.type) void this.navigation.navigateRoot('RemotePage');
  }

  protected get hasBrand() {
    return !!this.brand && this.brand !== 'undefined';
  }

  protected get hasCodeset() {
    return this.codeset[0] !== NO_CODESET.OPEN;
  }

  protected get canSave() {
    return this.hasBrand && this.hasCodeset && this.codeset[0] !== NO_CODESET.NONE;
  }

  protected deleteBrand() {
    this.brand = undefined;
    this.deleteCodeset();
  }

  protected deleteCodeset() {
    this.codeset.splice(0, Infinity, NO_CODESET.OPEN);
  }

  protected async chooseBrand() {
    const { type } = this.state;
    this.brand = (await this.navigation.open<string>('BrandsPage', { type })) || undefined;
    if (this.brand) this.testCodesets();
  }

  protected testCodesets() {
    const { type, device, ud, remotes_tab } = this.state;
    const { brand, codeset } = this;
    const screen = remotes_tab ? 'SetUpRemotePage_X' : 'SetUpRemotePage';
    void this.navigation.push(screen, { brand, type, device, codeset, ud });
  }

  protected startSwipe({ touches }: TouchEvent) {
    this.swipeStart = touches[0].clientX;
  }

  /** A name that is cut short can be read by swiping over it. */
  protected endSwipe({ changedTouches }: TouchEvent) {
    const isSwipe = Math.abs(changedTouches[0].clientX - this.swipeStart) > 30;
    if (isSwipe && this.brand) void this.toasts.bottomToast_Short(this.brand);
  }

  protected save() {
    const { mode, name, room_id: room, ud: paired_ud, home_id: home, type, _id: id } = this.state;
    const provider = type === SET_TOP_BOX ? this.local.getTemp() : null;
    const [codeset] = this.codeset;
    const choice = {
      brand: this.brand,
      remote_codeset: codeset === NO_CODESET.GUIDE_ONLY ? null : codeset,
      provider_id: provider,
    };
    const finish = () => {
      if (provider) void this.data.getProviderMap(provider, () => undefined, undefined, { loader: false });
      // The appliance is saved either way: saving again would make another one.
      const leave = () => this.leave();
      this.data.getFullCodeSets(codeset, leave, leave);
    };
    if (mode === 'create')
      this.data.postCreateIrApp({ ...choice, name, type, room, home, paired_ud }, finish);
    else
      this.data.postEditIrApp({ id, ...choice }, () => {
        const { brand, remote_codeset, provider_id: stb_provider_id } = choice;
        Object.assign(this.state.appliance ?? {}, { brand, remote_codeset, stb_provider_id });
        finish();
      });
  }

  /** A set-top box can have been saved for the guide alone. */
  private standInForCodeset() {
    const { mode, type } = this.state;
    return mode === 'edit' && type === SET_TOP_BOX ? NO_CODESET.GUIDE_ONLY : NO_CODESET.OPEN;
  }

  /** A new remote ends the wizard, too. */
  private leave() {
    const { mode, remotes_tab } = this.state;
    if (mode === 'edit') void this.navigation.pop();
    else void this.navigation.backTo(remotes_tab ? 'RemotePage' : 'DisplayIrAppsPage');
  }
}
