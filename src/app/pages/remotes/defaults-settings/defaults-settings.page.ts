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
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { closeCircle } from 'ionicons/icons';
import { serverId } from '../../../model/ids';
import { SET_TOP_BOX } from '../../../model/ir-appliances';
import type { IrAppliance, IrAppliances } from '../../../model/ir-appliances';
import { EVENTS } from '../../../model/tables/common';
import { DataService } from '../../../services/data/data.service';
import { reading, renewOnReturn } from '../../../services/data/reading';
import { EventsService } from '../../../services/events.service';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { ToastService } from '../../../services/ui/toast.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending, SendsDirective } from '../../../shared/sending/sending';

type Default = Pick<IrAppliance, '_id' | 'name'>;
type Defaults = Partial<Record<(typeof ROWS)[number]['key'], Default | null>>;

const ROWS = [
  { key: 'stb', label: 'setTopBox', type: SET_TOP_BOX },
  { key: 'tv', label: 'tv', type: 'TV' },
  { key: 'ac', label: 'ac', type: 'Air Conditioner' },
] as const;

/** The appliances that the user means when none is named. */
@Component({
  selector: 'page-defaults-settings',
  templateUrl: './defaults-settings.page.html',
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
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class DefaultsSettingsPage {
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly text = textsOf('DefaultsSettingsPage');
  private readonly toasts = inject(ToastService);

  protected readonly rows = ROWS;
  protected readonly chosen = reading<Defaults>((ok, err) =>
    this.data.getUser(({ default_appliances }) => ok({ ...(default_appliances as Defaults) }), err),
  );
  protected readonly appliances = reading<IrAppliance[]>((ok, err, options) => {
    const take = ({ appliances }: IrAppliances) => ok(appliances);
    this.data.getIrAppliances(this.local.getCurrentHome(), take, err, false, options);
  });
  protected readonly saving = new Sending();
  /** On this visit, and not saved yet. */
  private picked: Defaults = {};

  constructor() {
    addIcons({ 'close-circle': closeCircle });
    renewOnReturn(this.appliances);
  }

  protected get defaults(): Defaults {
    return { ...this.chosen.value, ...this.picked };
  }

  protected async openSelect({ key, label, type }: (typeof ROWS)[number]) {
    const options = this.appliances.value!.filter((appliance) => appliance.type === type);
    const current = this.defaults[key];
    const choices = options.map((value) => {
      const { name, room_id } = value;
      return { text: { text: room_id ? this.text('inRoom', { name, room: room_id.name }) : name }, value };
    });
    const chosen = options.find((option) => current && serverId(option) === serverId(current));
    const title = `DefaultsSettingsPage.${label}` as const;
    const appliance = await this.alerts.choose(choices, title, { ok: 'common.select', chosen });
    if (appliance) this.picked[key] = appliance;
  }

  protected updateProfile() {
    return this.saving.run(async () => {
      const idOf = (appliance: Default | null | undefined) => (appliance ? serverId(appliance) : null);
      const now = await this.data.ask.getUser();
      if (!now) return;
      const { default_home, ...user } = now;
      const defaults: Defaults = { ...(user.default_appliances as Defaults), ...this.picked };
      const { tv, stb, ac } = defaults;
      const default_appliances = { tv: idOf(tv), stb: idOf(stb), ac: idOf(ac) };
      if ((await this.data.ask.putEditProfile({ ...user, default_appliances })) === undefined) return;
      Object.assign(this.chosen.value!, defaults);
      this.picked = {};
      void this.toasts.bottomToast_Short(this.text('done'));
      this.events.publish(EVENTS.REFRESH_USER_DEFAULTS, true);
    });
  }
}
