import { Component, Input, inject } from '@angular/core';
import type { OnInit } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TranslatePipe } from '@ngx-translate/core';
import { thisScreen } from '../../../core/this-screen';
import type { SceneShortcut } from '../../../model/shortcuts';
import { ShortcutPicks } from '../../../shared/shortcut-picks.service';
import type { Box } from '../../../shared/shortcut-picks.service';

type Scene = SceneShortcut['scene'] & Box;

/** Lets the user choose the scenes that stand on the Home tab. */
@Component({
  selector: 'page-scenes-list',
  templateUrl: './scenes-list.page.html',
  styleUrl: '../shortcuts/picker.css',
  imports: [
    IonButton,
    IonButtons,
    IonCheckbox,
    IonContent,
    IonHeader,
    IonItem,
    IonList,
    IonTitle,
    IonToolbar,
    TranslatePipe,
  ],
})
export default class ScenesListPage implements OnInit {
  readonly screen = thisScreen();
  private readonly picks = inject(ShortcutPicks);

  /** The Home tab's own list: it is changed in place. */
  @Input() scene_shortcuts: SceneShortcut[] = [];
  @Input() items: Scene[] = [];

  ngOnInit() {
    for (const scene of this.items) scene.is_shortcut = this.scene_shortcuts.some(isFor(scene));
  }

  protected addShortcut(scene: Scene, isWanted: boolean) {
    scene.is_shortcut = isWanted;
    const { _id, sceneName, no_of_apps } = scene;
    void this.picks.change(this.scene_shortcuts, scene, {
      isFor: isFor(scene),
      request: { type: 'scene', scene: _id },
      fresh: { type: 'scene', scene: { _id, sceneName, no_of_apps } },
    });
  }
}

const isFor =
  ({ _id }: Scene) =>
  ({ scene }: SceneShortcut) =>
    scene._id === _id;
