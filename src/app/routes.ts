import { inject } from '@angular/core';
import { Router } from '@angular/router';
import type { Route, Routes } from '@angular/router';
import { AuthGuard, GuestGuard } from './core/guards';
import { NavigationService } from './core/navigation.service';
import type { Screen } from './core/navigation.service';
import screens from './screens';

const TABS = '/app/';
const routed = Object.values(screens).filter(
  (screen): screen is Screen & { path: string } => screen.path !== undefined,
);

/**
 * After a reload, or by the browser's back button, a screen comes without what it was given: then the one it is opened
 * from takes its place.
 */
const withGiven = (path: string, from: string) => () =>
  !!inject(NavigationService).givenTo(path) || inject(Router).parseUrl(screens[from].path!);

const routeTo = ({ path, load, for: whom, from }: Screen & { path: string }, below: string): Route => ({
  path: path.slice(below.length),
  loadComponent: load,
  canActivate: [...(whom === 'guest' ? [GuestGuard] : []), ...(from ? [withGiven(path, from)] : [])],
});

const tabs = screens['TabsPage'];

export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'login' },
  ...routed
    .filter((screen) => !screen.path.startsWith(TABS) && screen !== tabs)
    .map((screen) => routeTo(screen, '/')),
  {
    path: 'app',
    loadComponent: tabs.load,
    canActivate: [AuthGuard],
    children: [
      ...routed.filter(({ path }) => path.startsWith(TABS)).map((screen) => routeTo(screen, TABS)),
      { path: '', pathMatch: 'full', redirectTo: '/app/home' },
    ],
  },
  // Crossed on the way to a root that is shown already, so that it is made anew.
  { path: 'again', loadComponent: () => import('./core/again.page') },
  { path: '**', redirectTo: 'login' },
];
