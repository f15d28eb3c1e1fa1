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

/** What can be asked of the metadata, and the answer to each. */
interface MetaAnswers {
  APP_UPDATE: UpdateCheckResult;
  META_DATA: AppMetadata['meta_const'];
  PARTNER_META: AppMetadata['partner'];
}

const TABLE = 'QEVO_META';

/** The app's metadata: asked for at start, and kept on the phone for the screens. */
@Injectable({ providedIn: 'root' })
export class MetaService {
  private readonly data = inject(DataService);
  private readonly local = inject(LocalService);
  private readonly platform = inject(Platform);
  private readonly sql = inject(SqlService);

  /** -1 when the backend doesn't tell. Without a kind the metadata is only fetched and kept. */
  getMetaService<Kind extends keyof MetaAnswers>(kind: Kind): Promise<MetaAnswers[Kind] | -1>;
  getMetaService(): Promise<unknown>;
  async getMetaService(kind?: keyof MetaAnswers) {
    const meta = await this.fetch();
    if (!meta) return -1;
    if (kind === 'META_DATA') return meta.meta_const;
    if (kind === 'PARTNER_META') return meta.partner;
    void this.keep(meta);
    const mandatory = this.platform.isAndroid ? meta.update_mandate_android : meta.update_mandate_ios;
    try {
      return { meta_data: meta, update_available: this.updateAppCheck(meta), mandatory };
    } catch (error) {
      console.warn('The versions were not compared', error);
      return -1;
    }
  }

  /** Whether the store has a newer version. */
  updateAppCheck(meta: AppMetadata | undefined): boolean {
    const store = this.platform.isAndroid ? meta?.android_app_version : meta?.ios_app_version;
    return !!store && compareVersions(store, this.getCurrentAppVersion());
  }

  getCurrentAppVersion = () =>
    versionToVCode(build.AppVersionInfo[this.platform.isAndroid ? 'Android' : 'iOS'].version);

  /** The stored metadata; nothing until it was fetched once, which this sets going. */
  async getMetaDataFromLocal(): Promise<AppMetadata | undefined> {
    const stored = this.local.getMetaData() ?? (await this.getMetaData());
    if (stored) return (JSON.parse(stored) as { meta: AppMetadata }).meta;
    void this.getMetaService();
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

  /** The text of a row; nothing when there is none. */
  async getMetaData(table = TABLE, id = '1'): Promise<string | undefined> {
    await this.sql.openDb('qevo_ac.db');
    if (!(await this.sql.checkTableExistence(table))) return undefined;
    const [row] = await this.sql.getATuple(table, ' WHERE id = ?', [id]);
    return row && String(row['meta_str']);
  }

  async upsertMeta(text: string, table = TABLE, id = '1'): Promise<void> {
    await this.sql.openDb('qevo_ac.db');
    await this.sql.createATable(`CREATE TABLE IF NOT EXISTS ${table} (meta_str TEXT,id TEXT)`);
    const [row] = await this.sql.getATuple(table, ' WHERE id = ?', [id]);
    if (row) await this.sql.updateData(table, 'meta_str = ? WHERE id = ?', [text, id]);
    else await this.sql.insertData(`${table} VALUES (?,?)`, [text, id]);
  }

  private keep(meta: AppMetadata): Promise<void> {
    const json = JSON.stringify({ meta });
    this.local.setMetaData(json);
    return this.upsertMeta(json).catch((error) => console.warn('The metadata was not kept', error));
  }
}

/** Whether the store's version is newer than the app's own code. */
export const compareVersions = (store: string, own: string) =>
  (parseInt(versionToVCode(store), 10) || 0) > (parseInt(own, 10) || 0);

/** 2.10.3 as "21003", so that versions compare as numbers; empty for a text that isn't major.minor.patch. */
export function versionToVCode(version: string): string {
  const [major, minor, patch] = version.split('.');
  if (!major || !minor || !patch) return '';
  const twoDigits = (part: string) => (/^\d+/.exec(part)?.[0] ?? '').replace(/^0*(\d)$/, '0$1');
  return major + twoDigits(minor) + twoDigits(patch);
}
