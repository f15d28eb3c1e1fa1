import { Component, Input, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { SearchbarCustomEvent } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import { APPLIANCE_TYPE_ICONS, curtain_iocn_list } from '../../../model/tables/appliances';
import { curtainStem } from '../../../model/curtains';
import { sorter } from '../../../model/lists';
import { ApplianceIcons } from '../../../model/tables/appliance-icons';
import { DataService } from '../../../services/data/data.service';
import { reading } from '../../../services/data/reading';
import { ApplianceIconComponent } from '../../../shared/appliance-icon/appliance-icon.component';
import { ReadStateComponent } from '../../../shared/read-state/read-state.component';

/** Lets the user say what a switch drives, or what kind of curtain it moves; closes with the name chosen. */
@Component({
  selector: 'page-select-appliance-type',
  templateUrl: './select-appliance-type.page.html',
  styleUrl: './select-appliance-type.page.css',
  imports: [
    ApplianceIconComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonSearchbar,
    IonTitle,
    IonToolbar,
    ReadStateComponent,
    TranslatePipe,
  ],
})
export default class SelectApplianceTypePage {
  private readonly backend = inject(DataService);
  /** The type that was chosen. */
  readonly screen = thisScreen<string>();

  @Input() app_type?: string;
  @Input() switch_type?: string;

  protected readonly types = reading<readonly string[]>((ok, err) => {
    if (this.isCurtain) return ok(curtain_iocn_list);
    this.backend.getGeneralAppliances(
      (types) => ok(sorter([...types], 'appname').map(({ appname }) => appname)),
      err,
    );
  });
  protected readonly stemOf = curtainStem;
  private text = '';

  protected get isCurtain() {
    return this.switch_type === 'curtain';
  }

  protected get shown() {
    return this.types.value!.filter((type) => type.toLowerCase().includes(this.text));
  }

  protected search({ detail }: SearchbarCustomEvent) {
    const text = (detail.value ?? '').toLowerCase();
    // Eight kinds of curtains need no search.
    if (this.isCurtain || (text && !text.trim())) return;
    this.text = text;
  }

  protected hasIcon = (type: string) => type in ApplianceIcons.icons || type in APPLIANCE_TYPE_ICONS;
}
