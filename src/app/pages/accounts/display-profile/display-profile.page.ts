import { Component, inject } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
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
import type { ViewWillEnter } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { NavigationService } from '../../../core/navigation.service';
import { DataService } from '../../../services/data/data.service';
import { LocalService } from '../../../services/local.service';

/** Who the user is, and the ways to change that. */
@Component({
  selector: 'page-display-profile',
  templateUrl: './display-profile.page.html',
  imports: [
    IonBackButton,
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
export default class DisplayProfilePage implements ViewWillEnter {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  protected readonly navigation = inject(NavigationService);

  protected readonly isDemo = this.local.isDemoUser();
  protected profile = this.local.getUser();
  protected show_change_pass = true;

  async ionViewWillEnter() {
    const stored = this.local.getUser();
    this.profile = stored;
    if (stored.loginType === 'google') this.show_change_pass = false;
    const user = await this.data.quietly.getUser();
    if (!user) return;
    this.show_change_pass = !!user.password_present;
    // A record that lacks something shows what this phone knows, with the way to add the rest.
    if (stored.name && stored.phone && stored.email) this.profile = user;
  }

  protected edit(updateField: 'name' | 'phone' | 'email') {
    void this.navigation.push('EditProfilePage', { user: this.profile, updateField });
  }
}
