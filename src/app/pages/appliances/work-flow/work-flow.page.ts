import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { UserDevice } from '../../../model/device';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { LocalService } from '../../../services/local.service';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';
import { Sending, SendsDirective } from '../../../shared/sending/sending';

interface DefaultWorkflowEntry {
  /** "external" for a workflow of the user's. */
  type?: string;
  text?: { value: { trigger: string; actions: string[] } };
  enable: { key: string; value: boolean | number };
  sending: Sending;
  doc?: { w_actions: { type: string; notification_heading?: string }[] };
}

/** Phrases of what is turned on; all others turn something off, or down. */
const ON_PHRASES = ['On Light', 'On Heat', 'On Fan', 'On notification', 'Fan Speed High', 'Fan Speed Mid'];

/** What a device does by itself, in sentences. Each can be switched off. */
@Component({
  selector: 'page-workflow',
  templateUrl: './work-flow.page.html',
  styleUrl: './work-flow.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class WorkFlowPage {
  private readonly backend = inject(DataService);
  private readonly local = inject(LocalService);
  readonly screen = thisScreen();

  @Input({ required: true }) wfData!: Pick<UserDevice, '_id' | 'qd_id'>;

  protected readonly workflows = reading<DefaultWorkflowEntry[]>((ok, err) =>
    this.backend.postTriggerDfworkflows(
      { device_id: this.wfData.qd_id, UDid: this.wfData._id },
      ({ status, finalArray = [] }) => {
        const entries = status === 1 ? (finalArray as DefaultWorkflowEntry[]) : [];
        ok(entries.map((entry) => ({ ...entry, sending: new Sending() })));
      },
      err,
    ),
  );

  protected sentence({ type, text, doc }: DefaultWorkflowEntry) {
    if (!type) return text?.value;
    const action = type === 'external' && doc?.w_actions[0];
    return action ? { trigger: action.notification_heading, actions: [`On ${action.type}`] } : undefined;
  }

  protected turnsOn = (action: string) => ON_PHRASES.includes(action);

  protected enableDisable({ enable, sending }: DefaultWorkflowEntry) {
    return sending.run(async () => {
      const { key, value } = enable;
      const { _id, qd_id } = this.wfData;
      const home_id = this.local.getCurrentHome();
      const { ask } = this.backend;
      const reply = key.includes('DFWF')
        ? await ask.postEnableDisableWfs({ home_id, device_id: qd_id, config: { [key]: value } })
        : await ask.postEditWorkflow({ workflow_id: key, device_id: _id, workflow: { enabled: !value } });
      if ((reply as { status?: number } | undefined)?.status === 1) enable.value = value ? 0 : 1;
    });
  }
}
