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
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { FactoryDeviceInfo } from '../../../model/device';
import type { HomeRecord } from '../../../model/home';
import { serverId } from '../../../model/ids';
import { blasterOf, groupsOf, recordsByDevice } from '../../../model/ir-appliances';
import type { Blaster, IrAppliance } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { BlasterContact } from '../blasters/blaster-contact.service';

/** What is known of a remote, and the ways to change it. */
@Component({
  selector: 'page-ir-app-details',
  templateUrl: './ir-app-details.page.html',
  styleUrl: '../blasters/forms.css',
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
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
  providers: [BlasterContact],
})
export class IrAppDetailsPage implements ViewWillEnter, ViewWillLeave {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly contact = inject(BlasterContact);

  private readonly state = this.navigation.state<{ appliance: IrAppliance; home: Partial<HomeRecord> }>();
  protected readonly appliance = this.state.appliance;
  protected rows: { label: string; value: string | undefined }[] = [];
  /** The home's devices, once they were needed. */
  private devices?: Record<string, FactoryDeviceInfo | undefined>;
  private isShown = false;

  ionViewWillEnter() {
    this.isShown = true;
    const { appliance, home } = this.state;
    // After a reload nothing is known of the appliance any more.
    if (!appliance) return void this.navigation.navigateRoot('DisplayIrAppsPage');
    this.rows = [
      { label: 'name', value: appliance.name },
      { label: 'device', value: blasterOf(appliance)?.device_name },
      { label: 'type', value: appliance.type },
      { label: 'brand', value: appliance.brand },
      { label: 'home', value: home?.display_name },
      { label: 'room', value: appliance.room_id?.name },
    ];
  }

  ionViewWillLeave() {
    this.isShown = false;
    this.contact.stop();
  }

  protected goToEditIrApp() {
    const { appliance, home } = this.state;
    void this.navigation.push('EditIrAppPage', { appliance, home_id: home?._id });
  }

  /** A blaster that can't be reached can't try out codes either. */
  protected async testConnection(): Promise<void> {
    const blaster = blasterOf(this.appliance!);
    const text = (key: string) =>
      this.translate.instant(`IrAppDetailsPage.${key}`, { device: blaster?.device_name });
    if (!blaster?.device_name) return this.alerts.showAlert(text('noPaired'), text('noPairedText'));
    this.devices ??= await this.readDevices();
    if (!this.devices || !this.isShown) return;
    const outcome = await this.contact.test(blaster, this.devices[blaster.qd_id]);
    if (outcome === 'alive') this.goToConfigureRemote(blaster);
    if (outcome === 'silent') void this.alerts.showAlert(text('unable'), text('makeSure'));
  }

  protected deleteIr() {
    const text = (key: string) => this.translate.instant(key);
    void this.alerts.showConfirm(
      text('IrAppDetailsPage.sure'),
      text('IrAppDetailsPage.deletes'),
      text('common.no'),
      text('common.delete'),
      () => undefined,
      () =>
        this.data.postDeleteIrApp({ id: serverId(this.appliance!) }, () => {
          void this.toasts.bottomToast_Short(text('IrAppDetailsPage.deleted'));
          void this.navigation.navigateRoot('ProfilePage', { select: 'remotes' });
        }),
    );
  }

  private readDevices(): Promise<Record<string, FactoryDeviceInfo | undefined> | undefined> {
    return new Promise((done) =>
      this.data.getSboards(
        this.state.home?._id,
        'room,swappliance,qevodevice',
        (reply) => done(recordsByDevice(groupsOf(reply))),
        () => done(undefined),
        { loader: false },
      ),
    );
  }

  private goToConfigureRemote({ _id: ud, qd_id: device }: Blaster) {
    const appliance = this.appliance!;
    const { name, type, brand, remote_codeset: codeset, stb_provider_id } = appliance;
    // Just before it is read: other remotes that are being set up leave their provider here, too.
    this.local.setTemp(stb_provider_id ?? '');
    void this.navigation.push('ConfigureRemotePage', {
      _id: serverId(appliance),
      name,
      ud,
      device,
      home_id: this.state.home?._id,
      type,
      mode: 'edit',
      codeset,
      brand,
      appliance,
    });
  }
}
