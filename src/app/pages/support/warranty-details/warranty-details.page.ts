import { DatePipe } from '@angular/common';
import { Component, Input } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonListHeader } from '@ionic/angular/ion-list-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { DeviceWarranty, UserDevice } from '../../../model/device';
import { instantOf } from '../../../model/time';

/** Whether a device is under warranty, and from when to when. */
@Component({
  selector: 'page-warranty-details',
  templateUrl: './warranty-details.page.html',
  styleUrl: './warranty-details.page.css',
  imports: [
    DatePipe,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonItem,
    IonLabel,
    IonList,
    IonListHeader,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class WarrantyDetailsPage implements OnInit {
  readonly screen = thisScreen();

  @Input() details: Partial<UserDevice> & { warranty?: DeviceWarranty } = {};

  protected readonly hasDate = (text?: string) => !!text && !!instantOf(text);
  protected status: 'unknown' | 'active' | 'inactive' = 'unknown';

  ngOnInit() {
    const expiry = instantOf(this.details.warranty?.expiry_date);
    if (expiry) this.status = expiry.getTime() < Date.now() ? 'inactive' : 'active';
  }
}
