import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';

/**
 * What all appliances' pages look like: the appliance and its state above, what works it below. What is marked with
 * `state` goes under the picture, with `beside` next to the name. Its circle pulses at the pace of `--pulse` while the appliance works.
 */
@Component({
  selector: 'appliance-screen',
  template: `
    <ion-header>
      <ion-toolbar>
        @if (title) {
          <ion-title>{{ title }}</ion-title>
        }
        <ion-buttons slot="end">
          <ion-button (click)="closed.emit()">{{ 'common.close' | translate }}</ion-button>
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      @if (hasBody) {
        <div class="page">
          <section class="state" [class.on]="isOn">
            @if (badge) {
              <span class="badge">{{ badge }}</span>
            }
            <h1>{{ name }}<ng-content select="[beside]" /></h1>
            @if (picture) {
              <div class="picture">
                <img [src]="picture" alt="" />
              </div>
            }
            <ng-content select="[state]" />
          </section>
          <section class="controls"><ng-content /></section>
        </div>
      }
    </ion-content>
    <ng-content select="[footer]" />
  `,
  styleUrl: './appliance-screen.css',
  styles: `
    :host {
      display: contents;
    }

    /* What works the appliance reaches down to the edge. */
    ion-content {
      --padding-bottom: 0px;
    }

    .badge {
      display: flex;
      align-items: center;
      gap: var(--gap-small);

      &::before {
        width: 9px;
        height: 9px;
        border-radius: 50%;
        background: var(--bad);
        content: '';
      }
    }

    .on .badge {
      background: var(--raised);
      color: var(--text);

      &::before {
        background: var(--good);
      }
    }
  `,
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, TranslatePipe],
})
export class ApplianceScreenComponent {
  @Input() title?: string;
  /** Some looks of some pages are a title only. */
  @Input() hasBody = true;
  @Input() badge?: string;
  @Input({ required: true }) name!: string;
  @Input() picture?: string;
  @Input() isOn = false;
  @Output() readonly closed = new EventEmitter<void>();
}
