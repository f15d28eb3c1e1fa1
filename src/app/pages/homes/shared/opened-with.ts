import { inject } from '@angular/core';
import { NavigationService } from '../../../core/navigation.service';
import type { ScreenName } from '../../../screens';

/**
 * What a screen's opener handed over. After a reload that is gone: `blank` stands in while the user is taken back to
 * the list that leads here.
 */
export function openedWith<State extends object>(blank: State, list: ScreenName): State {
  const navigation = inject(NavigationService);
  const state = navigation.state<State>();
  if (Object.keys(state).length) return state as State;
  void navigation.navigateRoot(list);
  return blank;
}
