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
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { closeCircle } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { ThisScreen } from '../../../core/this-screen';
import { NO_CODESET } from '../../../model/codeset-test';
import type { CodesetChoice } from '../../../model/codeset-test';
import { SET_TOP_BOX } from '../../../model/ir-appliances';
import type { IrAppliance } from '../../../model/ir-appliances';
import { answerOf } from '../../../services/data/call-table';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { ToastService } from '../../../services/ui/toast.service';
import { Sending, SendsDirective } from '../../../shared/sending/sending';

interface State {
  mode: 'create' | 'edit';
  name: string;
  type: string;
  /** The blaster: its registration and its hardware id. */
  ud: string;
  device: string;
  /** Of a new appliance, with the screen that asked for it. */
  home_id?: string;
  room_id?: string;
  remotes_tab?: boolean;
  wizard?: ThisScreen;
  /** Of one that is changed. */
  _id?: string;
  brand?: string;
  /** Of a set-top box, by its id. */
  provider?: string | null;
  codeset?: string | null;
  appliance?: IrAppliance;
}

/** Gives an appliance its brand and the codes that it listens to, and saves it. */
@Component({
  selector: 'page-configure-remote',
  templateUrl: './configure-remote.page.html',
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
    SendsDirective,
    TranslatePipe,
  ],
})
export default class ConfigureRemotePage {
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();
  private readonly toasts = inject(ToastService);

  readonly given = this.navigation.given<State>();
  protected readonly saving = new Sending();
  protected readonly guideOnly = NO_CODESET.GUIDE_ONLY;
  protected brand = this.given.brand;
  private provider = this.given.provider;
  /** The test of codesets writes into this very list. */
  protected readonly codeset: CodesetChoice = [this.given.codeset || this.standInForCodeset()];
  private swipeStart = 0;

  constructor() {
    addIcons({ 'close-circle': closeCircle });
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
    const chosen = await this.navigation.open('BrandsPage', { type: this.given.type });
    this.brand = chosen?.name;
    this.provider = chosen?.id;
    if (this.brand && this.screen.isShown) this.testCodesets();
  }

  protected testCodesets() {
    const { type, device, ud, remotes_tab } = this.given;
    const { brand, provider, codeset } = this;
    const screen = remotes_tab ? 'SetUpRemotePage_X' : 'SetUpRemotePage';
    void this.navigation.push(screen, { brand, provider, type, device, codeset, ud });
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
    return this.saving.run(async () => {
      const { mode, name, room_id: room, ud: paired_ud, home_id: home, type, _id: id } = this.given;
      const provider_id = type === SET_TOP_BOX ? (this.provider ?? null) : null;
      const [codeset] = this.codeset;
      const remote_codeset = codeset === NO_CODESET.GUIDE_ONLY ? null : codeset;
      const choice = { brand: this.brand, remote_codeset, provider_id };
      const saved =
        mode === 'create'
          ? await this.data.ask.postCreateIrApp({ ...choice, name, type, room, home, paired_ud })
          : await this.data.ask.postEditIrApp({ id, ...choice });
      if (saved === undefined) return;
      const { brand } = this;
      const change = { brand, remote_codeset, stb_provider_id: provider_id };
      Object.assign(this.given.appliance ?? {}, change);
      if (id) this.events.publish('remote_changed', id, change);
      if (provider_id)
        void this.data.getProviderMap(provider_id, () => undefined, undefined, { loader: false });
      // Without its codes it is saved all the same.
      await answerOf((ok, err) => this.data.getFullCodeSets(codeset, ok, err));
      await this.leave();
    });
  }

  /** A set-top box can have been saved for the guide alone. */
  private standInForCodeset() {
    const { mode, type } = this.given;
    return mode === 'edit' && type === SET_TOP_BOX ? NO_CODESET.GUIDE_ONLY : NO_CODESET.OPEN;
  }

  /** A new remote ends the wizard, too. */
  private async leave() {
    const { mode, remotes_tab, wizard } = this.given;
    if (mode === 'create' && this.screen.isShown)
      return void (await this.navigation.backTo(remotes_tab ? 'RemotePage' : 'DisplayIrAppsPage'));
    if (!this.screen.isOpen) return;
    await this.screen.close();
    await wizard?.close();
  }
}
