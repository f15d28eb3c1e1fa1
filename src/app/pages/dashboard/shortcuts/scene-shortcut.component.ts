import { Component, EventEmitter, Input, Output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { addIcons } from 'ionicons';
import { alarm, bulbOutline } from 'ionicons/icons';
import type { SceneShortcut } from '../../../model/shortcuts';
import { ShortcutBlockComponent } from './shortcut-block.component';
import { ShortcutTileComponent } from './shortcut-tile.component';

/** Its number in `showFavs`. */
const PANEL = 1;

/** The scenes on the Home tab. A tap runs one. */
@Component({
  selector: 'scene-shortcut',
  template: `
    <shortcut-block
      icon="alarm"
      picture="/assets/img/dynamic/sceneshortcut.jpg"
      [theme]="theme"
      [heading]="(theme < 3 ? 'HomePage.sceneShortCut' : 'HomePage.favScenes') | translate"
      [isEmpty]="!sceneShortcuts.length"
      [isOpen]="showFavs === panel"
      (added)="doAddSceneShortcutsF.emit()"
      (toggled)="setFavsF.emit(showFavs === panel ? 0 : panel)"
    >
      @for (shortcut of sceneShortcuts; track shortcut._id) {
        <button
          shortcut-tile
          data-once
          class="wide"
          [theme]="theme"
          [name]="shortcut.scene.sceneName"
          [isBusy]="shortcut.show_loader"
          (click)="doActionF.emit(shortcut)"
        >
          <ion-icon name="bulb-outline" aria-hidden="true" />
          <small>{{ shortcut.scene.no_of_apps }}</small>
        </button>
      }
    </shortcut-block>
  `,
  styles: `
    :host {
      --width: 8rem;
    }

    small {
      font-size: var(--size-small);
      font-weight: 600;
    }
  `,
  imports: [IonIcon, ShortcutBlockComponent, ShortcutTileComponent, TranslatePipe],
})
export class SceneShortcutComponent {
  @Input({ required: true }) theme!: number;
  @Input({ required: true }) sceneShortcuts!: SceneShortcut[];
  @Input() showFavs = 0;
  @Output() readonly doAddSceneShortcutsF = new EventEmitter<void>();
  @Output() readonly doActionF = new EventEmitter<SceneShortcut>();
  @Output() readonly setFavsF = new EventEmitter<number>();

  protected readonly panel = PANEL;

  constructor() {
    addIcons({ alarm, 'bulb-outline': bulbOutline });
  }
}
