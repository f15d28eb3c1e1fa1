import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { PersistentStore } from '../store/persistent-store.service';
import { DataService } from './data.service';

it("gives a provider's stored channel numbers, and nothing that looks like one more channel", async () => {
  localStorage.clear();
  vi.stubGlobal('fetch', async () => new Response('{"channel_map_version":3}'));
  TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  const store = TestBed.inject(PersistentStore);
  void store.add('provider', '12', { ch1: '101' } as object);
  void store.add('provider', '12', { 101: 'ch1', _id: 'xrev' } as object);
  void store.add('provider', '12', { version: 3, _id: 'zversion' } as object);
  const channels = await new Promise((ok) => void TestBed.inject(DataService).getProviderMap('12', ok));
  expect(channels).toEqual([{ ch1: '101' }, { 101: 'ch1' }, { version: 3 }]);
});
