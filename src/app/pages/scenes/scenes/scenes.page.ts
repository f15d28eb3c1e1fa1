import { NgTemplateOutlet } from '@angular/common';
import { Component, ElementRef, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFab } from '@ionic/angular/ion-fab';
import { IonFabButton } from '@ionic/angular/ion-fab-button';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import {
  add,
  alertCircleOutline,
  bulb,
  location,
  partlySunny,
  pauseCircle,
  playCircle,
} from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import type { GeofenceRecord, WeatherAutomation, WorkflowGroupRecord } from '../../../model/automations';
import { brandFlags } from '../../../model/build-settings';
import { isRoutine, sceneId, sceneIdField } from '../../../model/scenes';
import type { RoutineRecord, SceneOrRoutine } from '../../../model/scenes';
import { getMiscThemeOption, getPageTheme } from '../../../model/theme';
import { clockText, hhmmToTimeString } from '../../../model/time';
import { Platform } from '../../../native/platform';
import { DataService } from '../../../services/data/data.service';
import { onResume } from '../../../services/data/reading';
import { EventsService } from '../../../services/events.service';
import { LocalService } from '../../../services/local.service';
import { ToastService } from '../../../services/ui/toast.service';
import { textsOf } from '../../../services/texts';
import { HomeAutomations } from '../../../shared/home-automations.service';
import { NotificationBellComponent } from '../../../shared/notification-bell.component';
import { Sending } from '../../../shared/sending/sending';
import type { ScreenName, StateOf } from '../../../screens';

type View = 'scenes' | 'workflows';

const SLIDES = [
  { picture: 'routines', title: 'routines' },
  { picture: 'scenes', title: 'scenes' },
  { picture: 'workflows', title: 'workflow' },
  { picture: 'weather', title: 'sunriseset' },
];

const TRANSITIONS: Record<number, string> = {
  1: 'arrive',
  2: 'leave',
  3: 'arrive or leave',
  4: 'arrive or leave',
};

/** The third tab: runs scenes, switches routines, and leads to all that the home does by itself. */
@Component({
  selector: 'page-scenes',
  templateUrl: './scenes.page.html',
  styleUrl: './scenes.page.css',
  imports: [
    NotificationBellComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFab,
    IonFabButton,
    IonHeader,
    IonIcon,
    IonLabel,
    IonSegment,
    IonSegmentButton,
    IonSpinner,
    IonTitle,
    IonToolbar,
    NgTemplateOutlet,
    TranslatePipe,
  ],
})
export default class ScenesPage implements ViewWillEnter, ViewWillLeave {
  private readonly data = inject(DataService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly events = inject(EventsService);
  private readonly local = inject(LocalService);
  private readonly toasts = inject(ToastService);
  private readonly text = textsOf('ScenesPage');
  protected readonly lists = inject(HomeAutomations);
  private readonly navigation = inject(NavigationService);
  private readonly screen = thisScreen();

  protected readonly isCarousel = getPageTheme('SCENES') === 2;
  protected readonly dont_show_workflows = getMiscThemeOption('dont_show_workflows');
  private readonly showWeather = !!brandFlags().enable_weather;
  private readonly showGeo = inject(Platform).isAndroid && !!brandFlags().enable_geo;
  protected readonly slides = SLIDES;
  protected readonly transitions = TRANSITIONS;
  protected readonly sceneId = sceneId;
  protected readonly isRoutine = isRoutine;
  protected readonly hhmmToTimeString = hhmmToTimeString;

  readonly given = this.navigation.state<{ select: View }>();
  protected current = this.given.select ?? 'scenes';
  protected selectedSlide = 0;
  protected selected_scene?: string;
  protected internet = this.local.getInternetStatus();
  protected curr_home?: string;
  protected readonly retrying = new Sending();
  /** By the scene's or routine's id. */
  private readonly triggers: Record<string, Sending> = {};
  protected num_of_notifications = 0;

  constructor() {
    addIcons({
      add,
      'alert-circle-outline': alertCircleOutline,
      bulb,
      location,
      'partly-sunny': partlySunny,
      'pause-circle': pauseCircle,
      'play-circle': playCircle,
    });
    // Also while other screens stand in front: they tell of their changes as they are left.
    this.screen.endsWith(this.events.subscribe('updateScenes', this.refresh));
    // Other members may have changed them.
    onResume((quietly) => this.screen.isShown && this.lists.loadScenes(quietly));
    // When the tabs are made anew, the old ones go without leaving first.
    this.screen.endsWith(() => this.events.unsubscribe('qevo_internet', this.comeBack));
  }

  ionViewWillEnter() {
    this.events.subscribe('qevo_internet', this.comeBack);
    this.refresh();
    if (this.internet === 'online')
      this.data.getUnseenNotifications((count) => (this.num_of_notifications = count));
  }

  ionViewWillLeave() {
    this.events.unsubscribe('qevo_internet', this.comeBack);
    this.nullifySelected();
  }

  private readonly refresh = () => {
    this.nullifySelected();
    this.internet = this.local.getInternetStatus();
    this.curr_home = this.lists.enter();
    if (this.isCarousel || this.current === 'scenes') this.lists.loadScenes();
    if (this.isCarousel || this.current === 'workflows') this.loadAutomations();
  };

  private readonly comeBack = (status: string) => {
    // The status is stored only after it was told.
    if (status === 'online' && !this.retrying.isBusy) setTimeout(this.refresh);
  };

  protected show(view: View) {
    this.current = view;
    this.refresh();
  }

  protected async retry() {
    await this.retrying.run(() => this.data.ping());
    this.refresh();
  }

  // What the lists show

  protected get automations(): (WeatherAutomation | GeofenceRecord)[] {
    return [
      ...(this.showGeo ? this.lists.all_geolocations : []),
      ...(this.showWeather ? this.lists.weatherAutomations : []),
    ];
  }

  /** Some of what the home does by itself couldn't be read, and isn't known from before. */
  protected get isIncomplete() {
    const { all_workflows, automations_failed, workflows_failed } = this.lists;
    return (workflows_failed && !all_workflows.length) || automations_failed;
  }

  protected hasEntries = (slide: number) =>
    [this.lists.routines, this.lists.scenes, this.lists.all_workflows, this.automations][slide].length > 0;

  protected isWeather = (automation: WeatherAutomation | GeofenceRecord): automation is WeatherAutomation =>
    'event_type' in automation;

  protected timeOf = ({ hour, mins }: RoutineRecord) => clockText(hour, mins);

  /** The slide in the middle of the carousel. */
  protected followSlides(carousel: EventTarget | null) {
    const middle = (element: Element) => {
      const { left, width } = element.getBoundingClientRect();
      return left + width / 2;
    };
    const centre = middle(carousel as Element);
    const distances = [...(carousel as Element).children].map((slide) => Math.abs(middle(slide) - centre));
    this.selectedSlide = distances.indexOf(Math.min(...distances));
  }

  // Taps

  protected selectScene(record: SceneOrRoutine, event: Event) {
    event.stopPropagation();
    this.selected_scene = sceneId(record);
    // The button that had the focus has made room for two others.
    setTimeout(() => this.element.nativeElement.querySelector<HTMLElement>('.choices button')?.focus());
  }

  protected nullifySelected() {
    this.selected_scene = undefined;
  }

  /** Runs a scene; switches a routine on or off. */
  protected triggerScene(record: SceneOrRoutine) {
    this.nullifySelected();
    return (this.triggers[sceneId(record)!] ??= new Sending()).run(() => this.trigger(record));
  }

  private async trigger(record: SceneOrRoutine) {
    const id = sceneIdField(record);
    const isActive = !isRoutine(record) || !record.isActive;
    const done = await (isRoutine(record)
      ? this.data.ask.postTriggerRoutine({ isActive, ...id })
      : this.data.ask.postTriggerScene(id));
    if (done === undefined) return;
    if (isRoutine(record)) {
      this.lists.latest(record).isActive = isActive;
      // What is on its way was read before.
      this.lists.loadScenes();
    }
    this.nullifySelected();
    void this.toasts.bottomToast_Short(this.text(isActive ? 'sActivated' : 'sDeActivated'));
  }

  protected goToCreateNewAutomation() {
    this.push('NewAutomation');
  }

  protected goToDetails(record: SceneOrRoutine) {
    this.push('SceneDetailsPage', { record });
  }

  protected goToWorkflow(group: WorkflowGroupRecord) {
    this.push('ConfigWorkflowPage', { group, is_edit: true });
  }

  protected goToAutomation(automation: WeatherAutomation | GeofenceRecord) {
    if (this.isWeather(automation)) this.push('EditWeatherAutomation', { weatherAutomation: automation });
    else this.push('ConfigGeoLocationPage', { fence: automation });
  }

  protected async goToNotifications() {
    this.nullifySelected();
    await this.navigation.open('NotificationDispPage');
    this.num_of_notifications = 0;
  }

  private loadAutomations() {
    this.lists.loadAutomations({ geo: this.showGeo, weather: this.showWeather });
  }

  private push<Name extends ScreenName>(name: Name, state?: StateOf<Name>) {
    this.nullifySelected();
    void this.navigation.push(name, state);
  }
}
