import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import { keyMapOf } from '../../../model/codeset';
import { isShortcutFor } from '../../../model/custom-remote';
import type { KeyGroup, KeyOwner, RemoteShortcutRecord } from '../../../model/custom-remote';
import { serverId } from '../../../model/ids';
import { searchKeys } from '../../../model/remote-keys';
import { IrCommands } from '../../../services/commands/ir-commands.service';
import type { RequestFailure } from '../../../services/data/http.service';
import { reading } from '../../../services/data/reading';
import { AlertService } from '../../../services/ui/alert.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { ShortcutPicks } from '../../../shared/shortcut-picks.service';

interface Key {
  name: string;
  checked: boolean;
}

/** The keys of one appliance to choose from. */
@Component({
  selector: 'page-select-keys',
  templateUrl: './select-keys.page.html',
  imports: [
    IonButton,
    IonButtons,
    IonCheckbox,
    IonContent,
    IonHeader,
    IonItem,
    IonList,
    IonSearchbar,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class SelectKeysPage {
  private readonly alerts = inject(AlertService);
  private readonly commands = inject(IrCommands);
  private readonly picks = inject(ShortcutPicks);
  readonly screen = thisScreen();

  @Input({ required: true }) remote!: KeyOwner;
  /** The custom remote's groups, changed in place. */
  @Input() all_buttons: KeyGroup[] = [];
  @Input() custom_remote = false;
  @Input() type?: string;
  /** The Home tab's shortcuts, changed in place. */
  @Input() remote_shortcuts: RemoteShortcutRecord[] = [];

  protected readonly all = reading<Key[]>((ok, err) => {
    this.group = this.groupToChange();
    this.keyNames().then(
      (names) => {
        const keys = names.map((name) => ({ name, checked: this.isChosen(name) }));
        // Keys that the remote no longer has can't be unticked.
        this.choose(keys);
        ok(keys);
      },
      (failure: RequestFailure & { message?: string }) => {
        err(failure);
        if (failure.status === 404) void this.giveUp(failure.message);
      },
    );
  });
  protected searched = '';
  private group!: KeyGroup;

  protected get keys() {
    return searchKeys(this.all.value ?? [], this.searched, ({ name }) => name);
  }

  protected detectChanges(key: Key, checked: boolean) {
    if (key.checked === checked) return;
    key.checked = checked;
    if (this.custom_remote) this.choose(this.all.value!);
    else this.changeShortcut(key);
  }

  private choose(keys: Key[]) {
    this.group.keys = keys.filter(({ checked }) => checked).map(({ name }) => ({ name }));
  }

  private groupToChange(): KeyGroup {
    const irapp = serverId(this.remote);
    const known = this.all_buttons.find((group) => group.irapp === irapp);
    const group = known ?? { irapp, keys: [] };
    if (!known) this.all_buttons.push(group);
    return group;
  }

  private async keyNames(): Promise<string[]> {
    if (this.type === 'Air Conditioner') return ['POWER ON', 'POWER OFF'];
    const { codesets } = await this.commands.load(this.remote.remote_codeset);
    return codesets[0] ? Object.keys(keyMapOf(codesets[0])) : [];
  }

  /** A refusal of the backend has been told already. */
  private async giveUp(message?: string) {
    await this.screen.close();
    if (message) await this.alerts.tell('common.sorry', { text: message });
  }

  private isChosen(name: string): boolean {
    return this.custom_remote
      ? this.group.keys.some((key) => key.name === name)
      : this.remote_shortcuts.some(isShortcutFor(serverId(this.remote), name));
  }

  private changeShortcut(key: Key) {
    const meta = { name: key.name, checked: true };
    void this.picks.change(
      this.remote_shortcuts,
      key,
      {
        isFor: isShortcutFor(serverId(this.remote), key.name),
        request: { type: 'remote', ir: { ir_appliance: serverId(this.remote), meta } },
        fresh: { type: 'remote', ir: { ir_appliance: this.remote, meta } },
      },
      'checked',
    );
  }
}
