import { Component, ElementRef, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import type { ViewWillLeave } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alarm, alarmOutline, cube, desktop, home, settings } from 'ionicons/icons';
import { getElementTheme, getMiscThemeOption } from '../../model/theme';
import { DataService } from '../../services/data/data.service';
import { ErrorReporter } from '../../services/error-reporter.service';
import { LocalService } from '../../services/local.service';
import { HomeSession } from '../home-session.service';
import { NavigationService } from '../navigation.service';
import { TabShellComponent } from './tab-shell.component';

/** How far the marker lies from the edge of its tab, in percent of the bar, by the bar's style. */
const GROOVE_PADDING: Record<number, number> = { 5: 1, 6: 5.5 };

const TABS = [
  { name: 'home', label: 'Home', icon: 'home', isHidden: getMiscThemeOption('dont_show_tab1') },
  { name: 'rooms', label: 'Devices', icon: 'cube', isHidden: getMiscThemeOption('dont_show_tab2') },
  { name: 'scenes', label: 'Scenes', icon: 'alarm', isHidden: getMiscThemeOption('dont_show_tab3') },
  { name: 'remotes', label: 'Remotes', icon: 'desktop', isHidden: getMiscThemeOption('dont_show_tab4') },
  { name: 'settings', label: 'Settings', icon: 'settings', isHidden: getMiscThemeOption('dont_show_tab5') },
];

/** The shell of the signed-in area: the five tabs and the bar that changes between them. */
@Component({
  selector: 'page-tabs',
  templateUrl: './tabs.page.html',
  styleUrl: './tabs.page.css',
  imports: [IonIcon, IonLabel, IonTabBar, IonTabButton, TabShellComponent, TranslatePipe],
})
export default class TabsPage implements OnInit, ViewWillLeave {
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly local = inject(LocalService);
  private readonly data = inject(DataService);
  private readonly reporter = inject(ErrorReporter);
  private readonly navigation = inject(NavigationService);
  private readonly session = inject(HomeSession);

  protected readonly theme = getElementTheme('TAB_BAR');
  /** The Scenes tab is a raised button in the middle, and no tab has a label. */
  protected readonly hasCentreButton = this.theme === 3;
  protected readonly tabs = TABS.filter(({ isHidden }) => !isHidden);
  protected readonly groovePadding = GROOVE_PADDING[this.theme] ?? 0;
  protected groove = this.groovePadding;
  protected isDemo = this.local.isDemoUser();

  constructor() {
    addIcons({ alarm, 'alarm-outline': alarmOutline, cube, desktop, home, settings });
  }

  ngOnInit() {
    this.repairDefaultHome();
    // An absent home was once stored by the name of nothing.
    if (localStorage.getItem('current_home') === 'undefined') {
      this.local.setCurrentHome(this.local.getDefaultHome() ?? undefined);
    }
    this.session.open();
  }

  /** Ionic tells only the shell that it goes. The screen shown in it must hear it too, or it would go on listening. */
  ionViewWillLeave() {
    const shown = this.element.querySelector('ion-router-outlet > .ion-page:not(.ion-page-hidden)');
    for (const step of ['ionViewWillLeave', 'ionViewDidLeave']) shown?.dispatchEvent(new CustomEvent(step));
  }

  /** The marker follows the tab however it was opened. */
  protected setGroove(name: string) {
    const at = this.tabs.findIndex((tab) => tab.name === name);
    // As wide as one of five tabs, it stands in the middle of its own.
    if (at >= 0) this.groove = this.groovePadding + ((at + 0.5) * 100) / this.tabs.length - 10;
  }

  private repairDefaultHome() {
    if (this.local.getDefaultHome()) return;
    const { _id, default_home, homes } = this.local.getUser();
    if (default_home) {
      this.local.setDefaultHome(default_home);
    } else if (homes?.length) {
      this.data.putEditProfile({ default_home: homes[0] });
      this.local.setDefaultHome(homes[0]);
    } else if (!_id) {
      this.reporter.handleManualError('MLG0', 5);
      void this.navigation.navigateRoot('LoginPage');
    }
  }
}
