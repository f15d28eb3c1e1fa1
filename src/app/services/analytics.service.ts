/*
 * Starts the analytics plugin, gives it the user, the versions and the platform, and from then on
 * reports each finished navigation as a view. Views and events that come before the start has
 * succeeded are dropped, not queued. Callers never wait for a report or hear of its failure, which
 * ends as a warning in the console.
 */
import { Injectable, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { build } from '../model/build-settings';
import { Platform } from '../native/platform';
import { analytics } from '../native/telemetry';
import { LocalService } from './local.service';

/**
 * Only the number goes out, in `setDimension`; changing one would file its values under another
 * dimension.
 */
const DIMENSIONS = { PARTNER_APP_NAME: 1, PARTNER_ID: 2, PARTNER_APP_VERSION: 3, PLATFORM: 4 } as const;

/** Tells the analytics service which screens are opened and what is done there. */
@Injectable({ providedIn: 'root' })
export class AnalyticsService {
  private readonly local = inject(LocalService);
  private readonly platform = inject(Platform);
  private readonly router = inject(Router);
  private isTracking = false;

  async init(): Promise<void> {
    // If the start fails, `init` rejects here: the flag stays false and no navigation is listened
    // to.
    await analytics.start({ id: build.analytics_id });
    this.isTracking = true;
    // Whatever isn't iOS counts as Android, and the name also picks the version records below.
    const phone = this.platform.isIos ? 'iOS' : 'Android';
    const { _id: id } = this.local.getUser();
    if (id) this.send(analytics.setUserId({ id }));
    this.send(analytics.setAppVersion({ version: build.PlatformVersionInfo[phone].version }));
    this.setDimension('PARTNER_APP_NAME', build.partner_meta?.app_name ?? 'QEVO');
    this.setDimension('PARTNER_APP_VERSION', build.AppVersionInfo[phone].version);
    this.setDimension('PLATFORM', phone);
    this.router.events.subscribe((event) => {
      if (!(event instanceof NavigationEnd)) return;
      // The address is cut at its query, so "/room?id=5" counts as "/room".
      const [path] = event.urlAfterRedirects.split('?');
      // Only crossed on the way to a root that is made anew.
      if (path !== '/again') this.trackViewNow(path);
    });
  }

  trackViewNow(path: string) {
    if (this.isTracking) this.send(analytics.trackView({ path }));
  }

  trackEvent(category: string, action: string, label: string) {
    if (this.isTracking) this.send(analytics.trackEvent({ category, action, label }));
  }

  private setDimension(name: keyof typeof DIMENSIONS, value: string) {
    this.send(analytics.addCustomDimension({ index: DIMENSIONS[name], value }));
  }

  private send(news: Promise<void>) {
    news.catch((error) => console.warn('Analytics:', error.message));
  }
}
