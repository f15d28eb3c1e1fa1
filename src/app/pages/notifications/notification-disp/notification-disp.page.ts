import { DatePipe, NgTemplateOutlet } from '@angular/common';
import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInfiniteScroll } from '@ionic/angular/ion-infinite-scroll';
import { IonInfiniteScrollContent } from '@ionic/angular/ion-infinite-scroll-content';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import {
  alarm,
  alert,
  checkmark,
  close,
  cloudOfflineOutline,
  cube,
  desktop,
  helpBuoy,
  home,
  mailOpenOutline,
  notifications,
  notificationsOffOutline,
  settings,
  starHalfOutline,
} from 'ionicons/icons';
import { NavigationService } from '../../../core/navigation.service';
import { thisScreen } from '../../../core/this-screen';
import { getTransition } from '../../../core/transitions';
import { CATEGORY_ICONS, NOTIFICATION_BUTTONS, startOfToday } from '../../../model/notifications';
import type { NotificationRecord, NotificationReminder } from '../../../model/notifications';
import { transition_pages } from '../../../model/tables/common';
import { instantOf, momentText } from '../../../model/time';
import { Sending, SendsDirective } from '../../../shared/sending/sending';
import { DataService } from '../../../services/data/data.service';
import { backOnline } from '../../../services/data/reading';
import { EventsService } from '../../../services/events.service';
import { textsOf } from '../../../services/texts';
import { AlertService } from '../../../services/ui/alert.service';
import { NotificationActionService } from './notification-action.service';

const PAGE_SIZE = 20;

/** What the user was told, with the answers that each message offers; or else the faults of a device. */
@Component({
  selector: 'page-notification-disp',
  templateUrl: './notification-disp.page.html',
  styleUrl: './notification-disp.page.css',
  imports: [
    DatePipe,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInfiniteScroll,
    IonInfiniteScrollContent,
    IonRefresher,
    IonRefresherContent,
    IonTitle,
    IonToolbar,
    NgTemplateOutlet,
    SendsDirective,
    TranslatePipe,
  ],
})
export default class NotificationDispPage implements OnInit {
  private readonly actions = inject(NotificationActionService);
  private readonly alerts = inject(AlertService);
  private readonly data = inject(DataService);
  private readonly events = inject(EventsService);
  private readonly navigation = inject(NavigationService);
  private readonly text = textsOf('NotificationDispPage');
  /** Hands back whether the messages were seen. */
  readonly screen = thisScreen<boolean>();
  protected readonly answering = new Sending();
  /** The button that is being sent. All others only wait for it. */
  protected tapped = '';

  @Input() displayFaults = false;
  @Input() faults: { display_name?: string; cmd_description?: string }[] = [];
  /** The message that led here. The list is the same without it. */
  @Input() msg?: unknown;

  protected readonly icons = CATEGORY_ICONS;
  protected readonly instantOf = instantOf;
  protected readonly groups: { text: string; time: string; notifications: NotificationRecord[] }[] = [
    { text: 'today', time: 'shortTime', notifications: [] },
    { text: 'earlier', time: 'mediumDate', notifications: [] },
  ];
  protected offset = 0;
  /** Counts how often the list began anew: what an earlier run still brings is out of date. */
  private run = 0;
  protected isAtEnd = false;
  protected hasFailed = false;
  protected seen = false;

  constructor() {
    addIcons({ alarm, alert, checkmark, close, cube, desktop, home, notifications, settings });
    addIcons({
      'cloud-offline-outline': cloudOfflineOutline,
      'help-buoy': helpBuoy,
      'mail-open-outline': mailOpenOutline,
      'notifications-off-outline': notificationsOffOutline,
      'star-half-outline': starHalfOutline,
    });
    backOnline(() => this.hasFailed && !this.all.length && this.reload());
  }

  ngOnInit() {
    if (this.displayFaults) return;
    this.screen.endsWith(() => this.events.publish('notifications', 0));
    this.reload();
  }

  protected get all() {
    return this.groups.flatMap(({ notifications }) => notifications);
  }

  protected reload(refresher?: HTMLIonRefresherElement) {
    for (const group of this.groups) group.notifications = [];
    this.offset = 0;
    this.run++;
    this.isAtEnd = this.hasFailed = false;
    this.load(refresher);
  }

  /** Loads the next page; whoever asked for it by hand is told when it is there. */
  protected load(asker?: HTMLIonRefresherElement | HTMLIonInfiniteScrollElement) {
    const { run } = this;
    const today = startOfToday();
    this.data.getAllNotifications(
      this.offset,
      PAGE_SIZE,
      (page) => {
        void asker?.complete();
        if (run !== this.run) return;
        this.offset += PAGE_SIZE;
        this.isAtEnd = page.length < PAGE_SIZE;
        this.seen = true;
        const known = new Set(this.all.map(({ _id }) => _id));
        // What has come meanwhile moves others to the next page.
        for (const notification of page.filter(({ _id }) => !known.has(_id))) {
          const isToday = Number(instantOf(notification.display_time)) > today;
          this.groups[isToday ? 0 : 1].notifications.push(notification);
        }
        const unseen = this.all.filter(({ seen }) => !seen).map(({ _id }) => _id);
        this.data.postSetNotificationSeen({ notifications: unseen }, undefined, undefined, { silent: true });
      },
      () => {
        void asker?.complete();
        this.hasFailed = run === this.run;
      },
      { loader: !asker },
    );
  }

  protected markAllAsRead() {
    this.data.getMarkAllNotificationsAsRead(() => {
      for (const notification of this.all) notification.seen = true;
    });
  }

  protected buttonsOf = ({ type, action_taken }: NotificationRecord) =>
    (!action_taken && NOTIFICATION_BUTTONS[type]) || [];

  protected openDetails({ type, data, display_time }: NotificationRecord) {
    if (type === 'TICKET_UPDATE_COMPLETED') return;
    if (type === 'SUPPORT')
      return void this.navigation.open('TicketDetailsPage', { ticket_id: data.ticketId });
    if (type === 'REMINDER' && data.reminder) return this.openProgramme(data.reminder);
    const time = instantOf(display_time);
    const message = data.notif_message ?? '';
    const text = time ? `${message} on ${momentText(time)}` : message;
    void this.alerts.tell({ text: data.notif_heading ?? '' }, { text });
  }

  protected async act({ _id, type, data }: NotificationRecord, actionID: 0 | 1) {
    data.noti_id = _id;
    if (type === 'TICKET_UPDATE_COMPLETED')
      return void this.navigation.open('TicketFeedbackPage', { ticket_id: data.ticketId });
    await this.answering.run(async () => {
      this.tapped = _id + actionID;
      try {
        await this.actions.invokeNotificationAction({ type, data }, { actionID });
        if (this.screen.isOpen) this.reload();
      } catch (failure) {
        // All other failures have been told already.
        if (failure !== -1) return;
        const text = this.text('channelNotThere') + (data.reminder?.channelname ?? '');
        void this.alerts.tell('NotificationDispPage.sorry', { text });
      }
    });
  }

  private openProgramme({ upid, programid, channelname, channelno }: NotificationReminder) {
    const inputs = {
      upid,
      programid,
      channel_name: channelname,
      channel_number: channelno ?? 'unknown',
      reminders: [{ upid: { _id: upid } }],
    };
    void this.navigation.open('ProgramDetailsPage', inputs, getTransition(transition_pages.PROGRAM_DETAILS));
  }
}
