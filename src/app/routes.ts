import { inject } from '@angular/core';
import { Router } from '@angular/router';
import type { CanActivateFn, Route, Routes } from '@angular/router';
import { AuthGuard, GuestGuard } from './core/guards';
import { NavigationService, TABS } from './core/navigation.service';
import type { Screen } from './core/navigation.service';
import screens from './screens';

const routed = Object.values(screens).filter(
  (screen): screen is Screen & { path: string } => screen.path !== undefined,
);

/**
 * After a reload, or by the browser's back button, a screen comes without what it was given: then the one it is opened
 * from takes its place. A screen that has two paths comes by the first of them, whichever was opened.
 */
const withGiven =
  (from: string): CanActivateFn =>
  (_, { url }) => {
    const opener = routed.find(({ path }) => path === url)?.from ?? from;
    return !!inject(NavigationService).givenTo(url) || inject(Router).parseUrl(screens[opener].path!);
  };

const routeTo = ({ path, load, for: whom, from }: Screen & { path: string }, below: string): Route => ({
  // All but the first page of a tab can be opened within every tab.
  path: path.slice(below.length).replace(/^\w+(?=\/)/, ':tab'),
  loadComponent: load,
  canActivate: [...(whom === 'guest' ? [GuestGuard] : []), ...(from ? [withGiven(from)] : [])],
});

const tabs = screens['TabsPage'];

/** Crossed on the way to a root that is shown already, so that it is made anew. */
const again: Route = { path: 'again', loadComponent: () => import('./core/again.page') };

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
      { ...again, path: ':tab/again' },
      { path: '', pathMatch: 'full', redirectTo: '/app/home' },
    ],
  },
  again,
  { path: '**', redirectTo: 'login' },
];
