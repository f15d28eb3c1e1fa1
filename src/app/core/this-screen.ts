import { DestroyRef, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { filter, take } from 'rxjs';
import type { ScreenName, StateOf } from '../screens';
import { NavigationService } from './navigation.service';

/** Where Ionic leaves room around a modal. */
const ROOMY = '(min-width: 768px) and (min-height: 600px)';

/** What a screen knows of itself: whether it is still there, and its own way out. */
export interface ThisScreen<Result = void> {
  /**
   * Whether the screen hasn't been left. What it began ends with it: to be asked before each step that reaches out to a
   * device or a person.
   */
  readonly isOpen: boolean;
  /** Whether nothing else has taken its place or lies over it: only then may it open another screen by itself. */
  readonly isShown: boolean;
  /** Whether nothing beside a modal can be tapped to close it: then it needs a button for that. */
  readonly fillsAll: boolean;
  /**
   * Closes this screen and no other, whichever is uppermost; does nothing once it is gone. A page that was covered by
   * another meanwhile closes when it is shown again.
   */
  close(result?: Result): Promise<void>;
  /** What was begun here, such as hearing a device, and what ends it. */
  endsWith(end: () => void): void;
  /**
   * Closes a page and all that lies below it, just as `close` does, and makes another page the root. What has opened
   * above meanwhile stays: it may be a call from the door.
   */
  closeTo<Name extends ScreenName>(root: Name, state?: StateOf<Name>): Promise<void>;
}

/**
 * The screen that is being made, whether as a modal or as a page. To be asked for at creation, by the screen itself or
 * by what belongs to it. A modal says by `Result` what it hands back, and calls this field `screen`.
 */
export function thisScreen<Result = void>(): ThisScreen<Result> {
  const navigation = inject(NavigationService);
  const router = inject(Router);
  const modal = inject(IonModalToken, { optional: true });
  const address = navigation.address;
  let isOpen = true;
  const leave = () => (isOpen = false);
  modal?.addEventListener('ionModalWillDismiss', ({ target }) => target === modal && leave());
  const life = inject(DestroyRef);
  life.onDestroy(leave);
  const isInFront = () => navigation.address === address;
  /** Waits until the page is the one in front; tells whether it still exists then. */
  const isBack = async () => {
    if (isOpen && !isInFront())
      await new Promise((back) =>
        router.events
          .pipe(
            filter((event) => event instanceof NavigationEnd && isInFront()),
            take(1),
          )
          .subscribe(back),
      );
    return isOpen;
  };
  return {
    get isOpen() {
      return isOpen;
    },
    get isShown() {
      return isOpen && navigation.topModal === (modal ?? undefined) && (!!modal || isInFront());
    },
    get fillsAll() {
      return !matchMedia(ROOMY).matches;
    },
    async close(result) {
      if (!isOpen) return;
      if (modal) await modal.dismiss(result);
      else if (await isBack()) await navigation.pop();
    },
    endsWith(end) {
      // What was asked for before the screen was left may begin after it.
      if (life.destroyed) end();
      else life.onDestroy(end);
    },
    async closeTo(root, state) {
      if (await isBack()) await navigation.changeRoot(root, state);
    },
  };
}
