import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import type { UserDevice } from '../../../model/device';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';

interface DefaultWorkflowEntry {
  /** "external" for a workflow of the user's. */
  type?: string;
  text?: { value: { trigger: string; actions: string[] } };
  enable: { key: string; value: boolean | number };
  doc?: { w_actions: { type: string; notification_heading?: string }[] };
}

/** Phrases of what is turned on; all others turn something off, or down. */
const ON_PHRASES = ['On Light', 'On Heat', 'On Fan', 'On notification', 'Fan Speed High', 'Fan Speed Mid'];

/** What a device does by itself, in sentences. Each can be switched off. */
@Component({
  selector: 'page-workflow',
  templateUrl: './work-flow.page.html',
  styleUrl: './work-flow.page.css',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
})
export class WorkFlowPage implements OnInit {
  private readonly backend = inject(DataService);
  private readonly local = inject(LocalService);
  protected readonly navigation = inject(NavigationService);

  @Input() wfData?: UserDevice;

  /** Not known before the backend has answered. */
  protected workflows?: DefaultWorkflowEntry[];

  ngOnInit() {
    if (!this.wfData) return;
    const { qd_id: device_id, _id: UDid } = this.wfData;
    this.backend.postTriggerDfworkflows(
      { device_id, UDid },
      ({ status, finalArray }) =>
        (this.workflows = status === 1 ? ((finalArray ?? []) as DefaultWorkflowEntry[]) : []),
      () => (this.workflows = []),
    );
  }

  protected sentence({ type, text, doc }: DefaultWorkflowEntry) {
    if (!type) return text?.value;
    const action = type === 'external' && doc?.w_actions[0];
    return action ? { trigger: action.notification_heading, actions: [`On ${action.type}`] } : undefined;
  }

  protected turnsOn = (action: string) => ON_PHRASES.includes(action);

  protected enableDisable({ enable }: DefaultWorkflowEntry) {
    const { key, value } = enable;
    const { _id, qd_id } = this.wfData!;
    const take = (reply: { status?: number }) => {
      // A second tap before the answer asks for the same.
      if (reply?.status === 1) enable.value = value ? 0 : 1;
    };
    if (key.includes('DFWF'))
      this.backend.postEnableDisableWfs(
        { home_id: this.local.getCurrentHome(), device_id: qd_id, config: { [key]: value } },
        take,
      );
    else
      this.backend.postEditWorkflow(
        { workflow_id: key, device_id: _id, workflow: { enabled: !value } },
        (reply) => take(reply as { status?: number }),
      );
  }
}
