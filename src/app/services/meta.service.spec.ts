import { TestBed } from '@angular/core/testing';
import { Platform } from '../native/platform';
import { DataService } from './data/data.service';
import { LocalService } from './local.service';
import { MetaService, compareVersions, versionToVCode } from './meta.service';
import { SqlService } from './store/sql.service';

it.each([
  ['2.6.0', '20600'],
  ['2.10.12', '21012'],
  ['2.6.100', '206100'],
  ['2.06.1', '20601'],
  ['2.x.1', '201'],
  ['2.6', ''],
  ['2..1', ''],
  ['', ''],
])('version %s has the code "%s"', (version, code) => expect(versionToVCode(version)).toBe(code));

it.each([
  ['2.6.1', '20600', true],
  ['2.6.0', '20600', false],
  ['2.10.0', '20900', true],
  ['2.6', '', false],
  ['0.0.1', '', true],
])('%s in the store is newer than the code "%s": %s', (store, own, isNewer) =>
  expect(compareVersions(store, own)).toBe(isNewer),
);

it('keeps the metadata when it looks for an update, and only then', async () => {
  localStorage.clear();
  vi.spyOn(console, 'warn').mockReturnValue();
  const meta = {
    android_app_version: '99.0.0',
    update_mandate_android: 1,
    partner: {},
    meta_const: { a: 1 },
  };
  let isReachable = false;
  const getMeta = (ok: (answer: object) => void, err: () => void) => (isReachable ? ok(meta) : err());
  const noSql = { openDb: () => Promise.reject(new Error('No SQL here')) };
  TestBed.configureTestingModule({
    providers: [
      { provide: DataService, useValue: { getMeta } },
      { provide: Platform, useValue: { isAndroid: true } },
      { provide: SqlService, useValue: noSql },
    ],
  });
  const service = TestBed.inject(MetaService);
  expect(await service.getMetaService('APP_UPDATE')).toBe(-1);
  isReachable = true;
  expect(await service.getMetaService('META_DATA')).toEqual({ a: 1 });
  expect(await service.getMetaService('PARTNER_META')).toEqual({});
  expect(TestBed.inject(LocalService).getMetaData()).toBeNull();
  expect(await service.getMetaService('APP_UPDATE')).toEqual({
    meta_data: meta,
    update_available: true,
    mandatory: 1,
  });
  expect(await service.getMetaDataFromLocal()).toEqual(meta);
});
