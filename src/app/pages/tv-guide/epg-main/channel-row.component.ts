import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { heart, heartOutline, playCircleOutline } from 'ionicons/icons';

export interface ChannelEntry {
  channelid: string;
  channel_name: string;
  thumbnail: string;
  /** The heart's icon; missing until the favourites are known. */
  isFav?: 'heart' | 'heart-outline';
  /** Of a channel that was searched for. */
  type?: string;
  /** What is on, and until when. */
  programme?: string;
  endtime?: number;
  /** While the set-top box is being tuned to it. */
  show_loader?: boolean;
}

/** A channel with its number, and what can be done with it. */
@Component({
  selector: 'channel-row',
  template: `
    <button type="button" class="channel" (click)="opened.emit()">
      <img [src]="channel.thumbnail" alt="" loading="lazy" (error)="channel.thumbnail = none" />
      <span>
        <strong>{{ channel.channel_name }}</strong>
        @if (channel.programme) {
          <span>{{ channel.programme }}</span>
        }
        <small>{{ detail }}</small>
      </span>
    </button>
    <button
      type="button"
      class="watch"
      [attr.aria-label]="('EpgMainPage.watch' | translate) + ' ' + channel.channel_name"
      (click)="watched.emit()"
    >
      @if (channel.show_loader) {
        <ion-spinner />
      } @else {
        <ion-icon name="play-circle-outline" aria-hidden="true" />
      }
    </button>
    <button
      type="button"
      role="switch"
      [disabled]="!channel.isFav"
      [class.marked]="channel.isFav === 'heart'"
      [attr.aria-checked]="channel.isFav === 'heart'"
      [attr.aria-label]="('EpgMainPage.favourite' | translate) + ' ' + channel.channel_name"
      (click)="marked.emit()"
    >
      <ion-icon [name]="channel.isFav ?? 'heart-outline'" aria-hidden="true" />
    </button>
  `,
  styleUrl: '../shared/rows.css',
  imports: [IonIcon, IonSpinner, TranslatePipe],
})
export class ChannelRowComponent {
  @Input({ required: true }) channel!: ChannelEntry;
  @Input() detail: string | number = '';
  @Output() readonly opened = new EventEmitter<void>();
  @Output() readonly watched = new EventEmitter<void>();
  @Output() readonly marked = new EventEmitter<void>();

  protected readonly none = 'assets/img/unavailable.png';

  constructor() {
    addIcons({ heart, heartOutline, playCircleOutline });
  }
}
