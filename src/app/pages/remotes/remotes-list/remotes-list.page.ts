import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { groupsToEdit } from '../../../model/custom-remote';
import type {
  CustomRemoteRecord,
  KeyGroup,
  KeyOwner,
  RemoteShortcutRecord,
} from '../../../model/custom-remote';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { ToastService } from '../../../services/ui/toast.service';

interface Inputs {
  list: KeyOwner[];
  /** The custom remote to change; without it a new one is made. */
  isEdit: CustomRemoteRecord;
  home_id: string;
  /** The Home tab's own list: keys are put there at once. */
  remote_shortcuts: RemoteShortcutRecord[];
  shortcuts: boolean | number;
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
    IonSpinner,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export class RemotesListPage {
  private readonly data = inject(DataService);
  private readonly navigation = inject(NavigationService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslateService);
  private readonly inputs = this.navigation.state<Inputs>();

  protected readonly isForShortcuts = !!this.inputs.shortcuts;
  protected appliances = this.inputs.list ?? (this.isForShortcuts ? undefined : []);
  protected isSaving = false;
  private readonly groups: KeyGroup[] = this.inputs.isEdit ? groupsToEdit(this.inputs.isEdit) : [];

  constructor() {
    if (this.appliances) return;
    this.data.getIrAppliances(
      inject(LocalService).getCurrentHome(),
      ({ appliances }) => (this.appliances = appliances as KeyOwner[]),
      () => (this.appliances = []),
    );
  }

  protected goToKeysList(remote: KeyOwner) {
    void this.navigation.open('SelectKeysPage', {
      remote,
      type: remote.type,
      all_buttons: this.groups,
      custom_remote: !this.isForShortcuts,
      remote_shortcuts: this.inputs.remote_shortcuts ?? [],
    });
  }

  protected save() {
    this.isSaving = true;
    if (this.inputs.isEdit) this.editCustomRemote(this.inputs.isEdit);
    else this.createCustomRemote();
  }

  private createCustomRemote() {
    const body = { home_id: this.inputs.home_id, name: '', buttons: this.groups };
    this.data.postCreateCustomRemote(body, () => this.leave('remoteCreated'), this.stay);
  }

  private editCustomRemote({ _id, name = '' }: CustomRemoteRecord) {
    const buttons = this.groups.filter(({ keys }) => keys.length);
    const body = { _id, home_id: this.inputs.home_id, name, buttons };
    this.data.postEditCustomRemote(body, () => this.leave('editSaved'), this.stay);
  }

  private readonly stay = () => void (this.isSaving = false);

  private leave(text: string) {
    void this.navigation.pop();
    void this.toasts.bottomToast_Short(this.translate.instant(`RemotesListPage.${text}`));
  }
}
