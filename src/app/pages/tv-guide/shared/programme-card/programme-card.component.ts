import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonSpinner } from '@ionic/angular';
import { posterAfter, posterOf, titleOf } from '../../../../model/programmes';
import type { ProgrammeSlot } from '../../../../model/programmes';

/** A programme's picture and name. What can be done with it, its content, covers the picture after a tap. */
@Component({
  selector: 'programme-card',
  templateUrl: './programme-card.component.html',
  styleUrl: './programme-card.component.css',
  imports: [IonSpinner],
})
export class ProgrammeCardComponent {
  @Input({ required: true }) slot!: ProgrammeSlot;
  @Input() isTall = false;
  @Input() isActive = false;
  @Output() readonly tapped = new EventEmitter<void>();

  private replacement?: string;

  protected get poster() {
    return this.replacement ?? (posterOf(this.slot.program) || posterAfter('', undefined));
  }

  protected get title() {
    return titleOf(this.slot.program);
  }

  protected replacePoster() {
    this.replacement = posterAfter(this.poster, this.slot.program);
  }
}
