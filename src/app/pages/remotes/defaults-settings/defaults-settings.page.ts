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
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { closeCircle } from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { serverId } from '../../../model/ids';
import { SET_TOP_BOX } from '../../../model/ir-appliances';
import type { IrAppliance } from '../../../model/ir-appliances';
import { EVENTS } from '../../../model/tables/common';
import { DataService } from '../../../services/data/data.service';
import { EventsService } from '../../../services/events.service';
import { LocalService } from '../../../services/local.service';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';

type Default = Pick<IrAppliance, '_id' | 'name'>;

const ROWS = [
  { key: 'stb', label: 'setTopBox', type: SET_TOP_BOX },
  { key: 'tv', label: 'tv', type: 'TV' },
  { key: 'ac', label: 'ac', type: 'Air Conditioner' },
] as const;

/** The appliances that the user means when none is named. */
@Component({
  selector: 'page-defaults-settings',
  templateUrl: './defaults-settings.page.html',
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
    IonListHeader,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class DefaultsSettingsPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  protected readonly navigation = inject(NavigationService);

  protected readonly rows = ROWS;
  protected chosen: Partial<Record<(typeof ROWS)[number]['key'], Default | null>> = {};
  private appliances: IrAppliance[] = [];
  private readonly user = this.local.getUser();

  constructor() {
    addIcons({ 'close-circle': closeCircle });
    this.data.getUser(({ default_appliances }) => {
      this.chosen = { ...(default_appliances as typeof this.chosen), ...this.chosen };
    });
    this.data.getIrAppliances(
      this.local.getCurrentHome(),
      ({ appliances }) => (this.appliances = appliances),
    );
  }

  protected async openSelect({ key, label, type }: (typeof ROWS)[number]) {
    const text = (key: string, values?: object) => this.translate.instant(key, values);
    const options = this.appliances.filter((appliance) => appliance.type === type);
    const current = this.chosen[key];
    const id = await this.alerts.showChoice(
      text(`DefaultsSettingsPage.${label}`),
      options.map(({ _id, name, room_id }) => ({
        value: serverId(_id),
        label: room_id ? text('DefaultsSettingsPage.inRoom', { name, room: room_id.name }) : name,
      })),
      current ? serverId(current) : undefined,
      text('common.cancel'),
      text('common.select'),
    );
    const appliance = options.find(({ _id }) => serverId(_id) === id);
    if (appliance) this.chosen[key] = appliance;
  }

  protected updateProfile() {
    const idOf = (appliance: Default | null | undefined) => (appliance ? serverId(appliance) : null);
    const { tv, stb, ac } = this.chosen;
    const { default_home, ...user } = this.user;
    const default_appliances = { tv: idOf(tv), stb: idOf(stb), ac: idOf(ac) };
    this.data.putEditProfile({ ...user, default_appliances }, () => {
      void this.toasts.bottomToast_Short(this.translate.instant('DefaultsSettingsPage.done'));
      this.events.publish(EVENTS.REFRESH_USER_DEFAULTS, true);
    });
  }
}
