import { Component, EventEmitter, Input, Output, ViewChild, booleanAttribute, inject } from '@angular/core';
import type { ElementRef } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { isPowerKey } from '../../../model/remote-keys';
import type { TextKey } from '../../../services/texts';
import { OpenRemote } from './open-remote';
import './remote-icons';

type NameOf<Key> = Key extends `RealRemotePage.${infer Name}` ? Name : never;

/**
 * A key of the open remote. It can be pressed while the remote has the key that it sends, and lights up with every
 * send. A key that sends nothing itself tells of the press.
 */
@Component({
  selector: 'remote-key',
  template: `
    <button
      type="button"
      [disabled]="isDisabled"
      [attr.data-once]="icon === 'power' || isPowerKey(sends ?? '') || null"
      [attr.aria-label]="label && ('RealRemotePage.' + label | translate)"
      (click)="click($event)"
      (pointerdown)="start($event)"
      (pointerup)="end()"
      (pointercancel)="end()"
      (touchend)="letGo($event)"
      (contextmenu)="repeats && $event.preventDefault()"
    >
      <span class="face" #face [class.small]="caption" [class.wobbling]="wobbles">
        @if (icon) {
          <ion-icon [name]="icon" aria-hidden="true" />
        }
        <ng-content />
        @if (caption) {
          <span class="caption">{{ 'RealRemotePage.' + label | translate }}</span>
        }
      </span>
    </button>
  `,
  styleUrl: './remote-key.component.css',
  imports: [IonIcon, TranslatePipe],
  host: { '[style.touch-action]': "repeats ? 'none' : null" },
})
export class RemoteKeyComponent {
  private readonly remote = inject(OpenRemote);
  @ViewChild('face', { static: true }) private readonly face!: ElementRef<HTMLElement>;

  @Input() sends?: string;
  /** Sent by a remote that lacks the first. */
  @Input() or?: string;
  @Input() icon?: string;
  /** The text that names the key, for those who can't see its sign. */
  @Input() label?: NameOf<TextKey>;
  /** Shows the name under the sign. */
  @Input({ transform: booleanAttribute }) caption = false;
  /** Sent again and again while it is held. */
  @Input({ transform: booleanAttribute }) repeats = false;
  /** Stays enabled whatever keys the remote has. */
  @Input({ transform: booleanAttribute }) always = false;
  @Input() disabled?: boolean;
  /** Shows that a tap changes the key. */
  @Input({ transform: booleanAttribute }) wobbles = false;
  @Output() readonly pressed = new EventEmitter<void>();

  protected readonly isPowerKey = isPowerKey;

  protected get isDisabled() {
    const { has, reading } = this.remote;
    // Before the keys were read nothing can be sent, asked for or listed.
    const isMissing = () => !!this.sends && !this.always && !has(this.sends, this.or ?? '');
    return this.disabled ?? (reading.state === 'waiting' || isMissing());
  }

  protected click({ detail }: MouseEvent) {
    // Fingers have sent a repeating key already; a keyboard or a screen reader has not.
    if (!this.repeats || detail === 0) this.act((key) => this.remote.press(key));
  }

  protected start({ button }: PointerEvent) {
    if (this.repeats && !button) this.act((key) => this.remote.hold(key));
  }

  protected end() {
    if (this.repeats) this.remote.release();
  }

  /** The click that follows is this key's own, even if an alert lies under the finger by now. */
  protected letGo(touch: TouchEvent) {
    if (!this.repeats) return;
    touch.preventDefault();
    const { clientX, clientY } = touch.changedTouches[0];
    touch.target!.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1, clientX, clientY }));
  }

  private act(send: (key: string) => void) {
    this.face.nativeElement.animate?.([{ background: 'var(--accent)', color: 'var(--on-accent)' }, {}], {
      duration: 450,
      easing: 'ease-in',
    });
    if (!this.sends) this.pressed.emit();
    else send(this.or && !this.remote.has(this.sends) ? this.or : this.sends);
  }
}
