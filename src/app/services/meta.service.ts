import { Injectable, inject } from '@angular/core';
import { build } from '../model/build-settings';
import { applyServerConstants } from '../model/consts';
import { Platform } from '../native/platform';
import { DataService } from './data/data.service';
import { LocalService } from './local.service';
import { SqlService } from './store/sql.service';

/** What the backend publishes for the build's partner. */
export interface AppMetadata {
  android_app_version?: string;
  ios_app_version?: string;
  update_mandate_android?: number;
  update_mandate_ios?: number;
  server_maintenance?: number;
  partner?: { google_home_deep_link?: string };
  /** Tile colours by a channel's `display_color`. */
  display_colors?: Record<string, string>;
  meta_const?: object;
}

export interface UpdateCheckResult {
  meta_data: AppMetadata;
  update_available: boolean;
  mandatory?: number;
}

const TABLE = 'QEVO_META';

/** The app's metadata: asked for at start, and kept on the phone for the screens. */
@Injectable({ providedIn: 'root' })
export class MetaService {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly platform = inject(Platform);
  private readonly sql = inject(SqlService);

  /** Whether the store has a newer version; -1 when the backend doesn't tell. */
  async checkForUpdate(): Promise<UpdateCheckResult | -1> {
    const meta = await this.fetch();
    if (!meta) return -1;
    void this.keep(meta);
    const mandatory = this.platform.isAndroid ? meta.update_mandate_android : meta.update_mandate_ios;
    return { meta_data: meta, update_available: this.updateAppCheck(meta), mandatory };
  }

  async getPartnerMeta(): Promise<AppMetadata['partner'] | -1> {
    const meta = await this.fetch();
    return meta ? meta.partner : -1;
  }

  updateAppCheck(meta: AppMetadata): boolean {
    const store = this.platform.isAndroid ? meta.android_app_version : meta.ios_app_version;
    const own = build.AppVersionInfo[this.platform.isAndroid ? 'Android' : 'iOS'].version;
    return !!store && versionCode(store) > versionCode(own);
  }

  /** The stored metadata; nothing until it was fetched once, which this sets going. */
  async getMetaDataFromLocal(): Promise<AppMetadata | undefined> {
    const stored = this.local.getMetaData() ?? (await this.readRow());
    if (stored) return (JSON.parse(stored) as { meta: AppMetadata }).meta;
    void this.fetch().then((meta) => meta && this.keep(meta));
    return undefined;
  }

  private async fetch(): Promise<AppMetadata | undefined> {
    const meta = await new Promise<AppMetadata | undefined>((resolve) =>
      this.data.getMeta(
        (reply) => resolve(reply as AppMetadata),
        () => resolve(undefined),
      ),
    );
    if (meta?.meta_const) applyServerConstants(meta.meta_const);
    return meta;
  }

  private async readRow(): Promise<string | undefined> {
    await this.sql.openDb('qevo_ac.db');
    if (!(await this.sql.checkTableExistence(TABLE))) return undefined;
    const [row] = await this.sql.getATuple(TABLE, ' WHERE id = ?', ['1']);
    return row && String(row['meta_str']);
  }

  private async keep(meta: AppMetadata): Promise<void> {
    const json = JSON.stringify({ meta });
    this.local.setMetaData(json);
    try {
      await this.sql.openDb('qevo_ac.db');
      await this.sql.createATable(`CREATE TABLE IF NOT EXISTS ${TABLE} (meta_str TEXT,id TEXT)`);
      const [row] = await this.sql.getATuple(TABLE, ' WHERE id = ?', ['1']);
      if (row) await this.sql.updateData(TABLE, 'meta_str = ? WHERE id = ?', [json, '1']);
      else await this.sql.insertData(`${TABLE} VALUES (?,?)`, [json, '1']);
    } catch (error) {
      console.warn('The metadata was not kept', error);
    }
  }
}

/** 2.10.3 as 21003, so that versions compare as numbers; 0 for a text that isn't major.minor.patch. */
export function versionCode(version: string): number {
  const [major, minor, patch] = version.split('.');
  if (!major || !minor || !patch) return 0;
  const twoDigits = (part: string) => (/^\d+/.exec(part)?.[0] ?? '').replace(/^0*(\d)$/, '0$1');
  return parseInt(major + twoDigits(minor) + twoDigits(patch), 10) || 0;
}
