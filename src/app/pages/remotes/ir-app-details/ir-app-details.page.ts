import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillLeave } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { FactoryDeviceInfo } from '../../../model/device';
import type { HomeRecord } from '../../../model/home';
import { serverId } from '../../../model/ids';
import { blasterOf, groupsOf, recordsByDevice } from '../../../model/ir-appliances';
import type { Blaster, IrAppliance } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { PersistentStore } from '../../../services/store/persistent-store.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { BlasterContact } from '../blasters/blaster-contact.service';

/** What is known of a remote, and the ways to change it. */
@Component({
  selector: 'page-ir-app-details',
  templateUrl: './ir-app-details.page.html',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
  providers: [BlasterContact],
})
export default class IrAppDetailsPage implements ViewWillLeave {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();
  private readonly store = inject(PersistentStore);
  private readonly text = textsOf('IrAppDetailsPage');
  private readonly toasts = inject(ToastService);
  private readonly contact = inject(BlasterContact);

  readonly given = this.navigation.given<{ appliance: IrAppliance; home: Partial<HomeRecord> }>();
  protected readonly appliance = this.given.appliance;
  /** The home's devices, once they were needed. */
  private devices?: Record<string, FactoryDeviceInfo | undefined>;
  protected readonly testing = new Sending();
  protected readonly deleting = new Sending();

  protected get rows() {
    const { appliance, home } = this.given;
    return [
      { label: 'name', value: appliance.name },
      { label: 'device', value: blasterOf(appliance)?.device_name },
      { label: 'type', value: appliance.type },
      { label: 'brand', value: appliance.brand },
      { label: 'home', value: home.display_name },
      { label: 'room', value: appliance.room_id?.name },
    ];
  }

  ionViewWillLeave() {
    this.contact.stop();
  }

  protected goToEditIrApp() {
    const { appliance, home } = this.given;
    void this.navigation.push('EditIrAppPage', { appliance, home_id: home._id });
  }

  /** A blaster that can't be reached can't try out codes either. */
  protected testConnection() {
    const blaster = blasterOf(this.appliance);
    if (!blaster?.device_name)
      return this.alerts.tell('IrAppDetailsPage.noPaired', 'IrAppDetailsPage.noPairedText');
    return this.testing.run(async () => {
      this.devices ??= await this.readDevices();
      if (!this.devices || !this.screen.isShown) return;
      const outcome = await this.contact.test(blaster, this.devices[blaster.qd_id]);
      if (!this.screen.isShown) return;
      if (outcome === 'alive') this.goToConfigureRemote(blaster);
      if (outcome !== 'silent') return;
      const values = { device: blaster.device_name };
      void this.alerts.tell('IrAppDetailsPage.unable', 'IrAppDetailsPage.makeSure', values);
    });
  }

  protected async deleteIr() {
    const isSure = await this.alerts.confirm({
      title: 'IrAppDetailsPage.sure',
      message: 'IrAppDetailsPage.deletes',
      cancel: 'common.no',
      ok: 'common.delete',
    });
    if (!isSure) return;
    await this.deleting.run(async () => {
      if ((await this.data.ask.postDeleteIrApp({ id: serverId(this.appliance) })) === undefined) return;
      this.events.publish('remote_changed', serverId(this.appliance));
      await this.forget(this.appliance).catch((error) => console.warn('The kept remotes are old', error));
      void this.toasts.bottomToast_Short(this.text('deleted'));
      if (this.screen.isShown) await this.navigation.navigateRoot('ProfilePage', { select: 'remotes' });
      else await this.screen.close();
    });
  }

  /** The list of remotes shows what the phone kept of it until the backend answers. */
  private async forget({ _id }: IrAppliance) {
    const { REMOTES_LIST } = this.store.CACHE_DICT;
    const lists = await this.store.getCacheData<Record<string, IrAppliance[]>>(REMOTES_LIST);
    const others = Object.entries(lists ?? {}).map(([home, remotes]) => [
      home,
      remotes.filter((remote) => remote._id !== _id),
    ]);
    await this.store.setCacheData(REMOTES_LIST, Object.fromEntries(others));
  }

  private async readDevices() {
    const reply = await this.data.quietly.getSboards(this.given.home._id, 'room,swappliance,qevodevice');
    return reply ? recordsByDevice(groupsOf(reply)) : undefined;
  }

  private goToConfigureRemote({ _id: ud, qd_id: device }: Blaster) {
    const { appliance } = this;
    const { name, type, brand, remote_codeset: codeset, stb_provider_id: provider } = appliance;
    void this.navigation.push('ConfigureRemotePage', {
      _id: serverId(appliance),
      name,
      ud,
      device,
      type,
      mode: 'edit',
      codeset,
      brand,
      provider,
      appliance,
    });
  }
}
