import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { groupsToEdit, withStoredKeys } from '../../../model/custom-remote';
import type {
  CustomRemoteRecord,
  KeyGroup,
  KeyOwner,
  RemoteShortcutRecord,
} from '../../../model/custom-remote';
import type { IrAppliances } from '../../../model/ir-appliances';
import { DataService } from '../../../services/data/data.service';
import { reading, renewOnReturn } from '../../../services/data/reading';
import type { Reading } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { textsOf } from '../../../services/texts';
import { ToastService } from '../../../services/ui/toast.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending, SendsDirective } from '../../../shared/sending/sending';

interface State {
  /** The custom remote to change; without it a new one is made. */
  isEdit?: CustomRemoteRecord;
  home_id?: string;
  /** The Home tab's own list: keys are put there at once. */
  remote_shortcuts?: RemoteShortcutRecord[];
  shortcuts?: boolean;
}

/** The appliances whose keys can be chosen: for the home's custom remote, or as shortcuts on the Home tab. */
@Component({
  selector: 'page-remotes-list',
  templateUrl: './remotes-list.page.html',
  imports: [
    IonBackButton,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class RemotesListPage {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();
  private readonly text = textsOf('RemotesListPage');
  private readonly toasts = inject(ToastService);
  readonly given = this.navigation.given<State>();

  protected readonly isForShortcuts = !!this.given.shortcuts;
  /** Those that the phone has kept show at once. */
  protected readonly appliances: Reading<KeyOwner[]> = reading((ok, err, options) => {
    const take = ({ appliances }: IrAppliances) => ok(appliances);
    this.data.getIrAppliances(this.local.getCurrentHome(), take, err, !this.appliances.value, options);
  });
  protected readonly saving = new Sending();
  private readonly groups: KeyGroup[] = this.given.isEdit ? groupsToEdit(this.given.isEdit) : [];

  constructor() {
    renewOnReturn(this.appliances);
  }

  protected goToKeysList(remote: KeyOwner) {
    void this.navigation.open('SelectKeysPage', {
      remote,
      type: remote.type,
      all_buttons: this.groups,
      custom_remote: !this.isForShortcuts,
      remote_shortcuts: this.given.remote_shortcuts ?? [],
    });
  }

  protected save() {
    return this.saving.run(async () => {
      const { isEdit, home_id } = this.given;
      const saved = isEdit
        ? await this.saveEdits(isEdit)
        : await this.data.ask.postCreateCustomRemote({ home_id, name: '', buttons: this.groups });
      if (saved === undefined) return;
      void this.toasts.bottomToast_Short(this.text(isEdit ? 'editSaved' : 'remoteCreated'));
      await this.screen.close();
    });
  }

  /** Other phones may have chosen keys meanwhile, too. */
  private async saveEdits(read: CustomRemoteRecord) {
    const { home_id } = this.given;
    const stored = await this.data.ask.getCustomRemoteinDetail(home_id!, read._id);
    if (!stored) return undefined;
    const buttons = withStoredKeys(this.groups, groupsToEdit(read), groupsToEdit(stored));
    const { _id, name } = stored;
    return this.data.ask.postEditCustomRemote({ _id, home_id, name: name ?? '', buttons });
  }
}
