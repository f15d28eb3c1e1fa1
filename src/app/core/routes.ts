import type { Route, Routes } from '@angular/router';
import { AuthGuard, GuestGuard } from './guards';
import { SCREENS } from './screens';
import type { Screen } from './screens';

const TABS = '/app/';
const built = Object.values(SCREENS).filter(
  (screen): screen is Screen & { path: string } => !!(screen.path && screen.load),
);

const routeTo = ({ path, load, for: whom }: Screen & { path: string }, below: string): Route => ({
  path: path.slice(below.length),
  loadComponent: load,
  canActivate: whom === 'guest' ? [GuestGuard] : [],
});

const tabs = SCREENS['TabsPage'];

export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'login' },
  ...built
    .filter((screen) => !screen.path.startsWith(TABS) && screen !== tabs)
    .map((screen) => routeTo(screen, '/')),
  {
    path: 'app',
    loadComponent: tabs.load,
    canActivate: [AuthGuard],
    children: [
      ...built.filter(({ path }) => path.startsWith(TABS)).map((screen) => routeTo(screen, TABS)),
      { path: '', pathMatch: 'full', redirectTo: '/app/home' },
    ],
  },
  // Crossed on the way to a root that is shown already, so that it is made anew.
  { path: 'again', loadComponent: () => import('./again.page').then((m) => m.AgainPage) },
  { path: '**', redirectTo: 'login' },
];
