import { NgTemplateOutlet } from '@angular/common';
import { Component, EventEmitter, Input, Output, inject } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { add, close, refresh } from 'ionicons/icons';
import { HomeShortcuts } from '../home/home-shortcuts';

/** How each look of the Home tab lays out a block of shortcuts; the others have none. */
const LAYOUTS: Partial<Record<number, 'list' | 'panel' | 'card'>> = {
  1: 'list',
  2: 'list',
  3: 'list',
  4: 'panel',
  7: 'card',
};

/** The frame that all kinds of shortcuts share: a heading, their tiles and a way to add more. */
@Component({
  selector: 'shortcut-block',
  templateUrl: './shortcut-block.component.html',
  styleUrl: './shortcut-block.component.css',
  imports: [IonIcon, IonSpinner, NgTemplateOutlet, TranslatePipe],
})
export class ShortcutBlockComponent {
  @Input({ required: true }) theme!: number;
  @Input({ required: true }) heading!: string;
  @Input({ required: true }) isEmpty!: boolean;
  /** Stands for the block while it is collapsed. */
  @Input({ required: true }) icon!: string;
  /** Lies behind an open block. */
  @Input({ required: true }) picture!: string;
  @Input() isOpen = false;
  @Output() readonly added = new EventEmitter<void>();
  @Output() readonly toggled = new EventEmitter<void>();

  protected readonly layouts = LAYOUTS;
  protected readonly shortcuts = inject(HomeShortcuts);

  constructor() {
    addIcons({ add, close, refresh });
  }

  /** As long as nobody knows which shortcuts there are, they are read again instead. */
  protected add() {
    if (this.shortcuts.hasFailed) void this.shortcuts.load();
    else this.added.emit();
  }
}
