import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonReorder } from '@ionic/angular/ion-reorder';
import { IonReorderGroup } from '@ionic/angular/ion-reorder-group';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import { moveItem, orderOf, putInOrder } from '../../../model/order';
import type { ListKind, OrderedItem } from '../../../model/order';
import { textsOf } from '../../../services/texts';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';
import { MetaService } from '../../../services/meta.service';
import { ToastService } from '../../../services/ui/toast.service';

/** Lets the user drag the rooms of a home, or the switches of a room, into another order. Hands back the list. */
@Component({
  selector: 'page-swtiches-reorder-list',
  templateUrl: './swtiches-reorder-list.page.html',
  styleUrl: './swtiches-reorder-list.page.css',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonReorder,
    IonReorderGroup,
    IonTitle,
    IonToolbar,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class SwtichesReorderListPage implements OnInit {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly meta = inject(MetaService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('SwtichesReorderListPage');
  readonly screen = thisScreen<OrderedItem[]>();
  protected readonly saving = new Sending();

  @Input({ required: true }) title!: string;
  /** Ordered in place, saved or not. */
  @Input({ required: true }) details!: OrderedItem[];
  /** "room" for rooms; anything else stands for switches. */
  @Input() type?: string;

  protected colours?: Record<string, string> = {};
  protected isUntouched = true;

  private get kind(): ListKind {
    return this.type === 'room' ? 'room' : 'switch';
  }

  ngOnInit() {
    putInOrder(this.details, this.kind);
    void this.loadColours();
    void this.toasts.bottomToast_Long(this.text('dragItems'));
  }

  protected label(item: OrderedItem) {
    return this.kind === 'room' ? item.room_name : item.name;
  }

  protected move(from: number, to: number) {
    this.isUntouched = false;
    if (to >= 0 && to < this.details.length) moveItem(this.details, this.kind, from, to);
  }

  protected save() {
    // The page below may have read them anew since: then they have their old numbers again.
    if (!this.isUntouched) this.move(0, 0);
    const list = orderOf(this.details, this.kind);
    const body = this.kind === 'room' ? { list, type: 'room', home_id: this.local.getCurrentHome() } : list;
    return this.saving.run(async () => {
      if ((await this.data.ask.postSaveReorderedList(body)) === undefined) return;
      void this.toasts.topToast_Short(this.text('listReordered'));
      await this.screen.close(this.details);
    });
  }

  private async loadColours(): Promise<void> {
    // Without readable metadata the bars have no colours, and nothing else is lost.
    const meta = await this.meta.getMetaDataFromLocal().catch(() => undefined);
    if (meta) this.colours = meta.display_colors;
  }
}
