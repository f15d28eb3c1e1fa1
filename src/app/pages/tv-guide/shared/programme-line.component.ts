import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { factsLine, posterAfter, posterOf, titleOf } from '../../../model/programmes';
import type { Programme } from '../../../model/programmes';

/** A programme in a list, with a heart if it is a favourite. */
@Component({
  selector: 'programme-line',
  template: `
    <button type="button" class="channel" (click)="opened.emit()">
      <img [src]="poster" alt="" (error)="poster = none" />
      <span>
        <strong>{{ title }}</strong>
        <small>{{ factsLine(program?.language, program?.type) }}</small>
        <small>{{ program?.genre }}</small>
      </span>
    </button>
    @if (isMarked) {
      <button
        type="button"
        class="marked"
        aria-pressed="true"
        [attr.aria-label]="('EpgMainPage.favourite' | translate) + ' ' + title"
        (click)="unmarked.emit()"
      >
        <ion-icon name="heart" aria-hidden="true" />
      </button>
    }
  `,
  styleUrl: './rows.css',
  imports: [IonIcon, TranslatePipe],
})
export class ProgrammeLineComponent {
  @Input({ required: true }) set program(program: Programme | undefined) {
    this.shown = program;
    this.poster = posterOf(program) || this.none;
  }
  get program() {
    return this.shown;
  }
  @Input() isMarked = false;
  @Output() readonly opened = new EventEmitter<void>();
  @Output() readonly unmarked = new EventEmitter<void>();

  protected readonly factsLine = factsLine;
  protected readonly none = posterAfter('', undefined);
  protected poster = this.none;
  private shown?: Programme;

  protected get title() {
    return titleOf(this.program);
  }
}
