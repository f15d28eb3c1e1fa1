/*
 * Exercises PersistentStore with real encryption on top of localStorage, where the test setup also
 * keeps the secure-storage entries. Resetting TestBed and injecting again plays a restart: the new
 * store has nothing in memory and must fetch its key and values anew. The tests cover the building
 * and matching of keys, sealing, the adoption of clear values, the loss of the encryption key and
 * the force flag.
 */
import { TestBed } from '@angular/core/testing';
import { PersistentStore } from './persistent-store.service';

describe('PersistentStore', () => {
  let store: PersistentStore;

  beforeEach(() => {
    localStorage.clear();
    store = TestBed.inject(PersistentStore);
  });

  it('keys a document by type, suffix and its room or own id, and lists them in order of their keys', async () => {
    // The plain room_id of the fourth wins over its own id and gives provider_12_room7. The last
    // has an object with an _id there, so it keeps cam1; the second has no id at all and gets 0.
    const documents = [
      { _id: 'zversion', version: 3 },
      { map: 1 },
      { _id: 'xrev' },
      { _id: 'sw1', room_id: 'room7' },
      { _id: 'cam1', room_id: { _id: 'room7' } },
    ];
    // Not awaited: the storage handles requests in the order asked, so the listing below sees all
    // these writes.
    for (const document of documents) void store.add('provider', '12', document);
    // This key also begins with provider_12, but a 3 follows instead of an underscore, so suffix
    // 12 must not match it. The empty suffix matches all six.
    void store.add('provider', '123', { _id: 'another' });

    expect((await store.getADoc('provider', '12'))?.map(({ _id }) => _id)).toEqual([
      'provider_12_0',
      'provider_12_cam1',
      'provider_12_room7',
      'provider_12_xrev',
      'provider_12_zversion',
    ]);
    expect(documents[3]._id).toBe('provider_12_room7');
    expect(await store.getADoc('provider', '')).toHaveLength(6);

    await store.removeAll('provider', '12');
    expect(await store.getADoc('provider', '')).toEqual([{ _id: 'provider_123_another' }]);
  });

  it('keeps nothing readable on the phone, and finds it again after a restart', async () => {
    await store.setPlainData('qevotok', 'the-secret-token');
    expect(JSON.stringify(localStorage)).not.toContain('secret-token');

    TestBed.resetTestingModule();
    store = TestBed.inject(PersistentStore);
    expect([await store.getPlainData('qevotok'), await store.getPlainData('never written')]).toEqual([
      'the-secret-token',
      null,
    ]);
  });

  it('reads what an older version left in the clear, and seals it', async () => {
    localStorage.setItem('qevo__db/qevoreftok', 'head.old-token.sign');
    // The first read meets the clear text and seals it; the second has to decrypt it.
    for (let reads = 0; reads < 2; reads++)
      expect(await store.getPlainData('qevoreftok')).toBe('head.old-token.sign');
    expect(JSON.stringify(localStorage)).not.toContain('old-token');
  });

  it('takes what it can no longer open for nothing, and keeps it anew', async () => {
    // A new object each time, because downloadRemote writes the prefixed id back into its
    // argument; reusing one would give codeset_codeset_c1.
    const codeset = () => ({ _id: 'c1', version: 1 }) as never;
    await store.downloadRemote(codeset());
    // As after a restored backup, which doesn't hold the phone's keys.
    for (const entry of Object.keys(localStorage))
      if (entry.startsWith('secure-storage')) localStorage.removeItem(entry);

    // The running store still holds the key in memory. Only a new one finds it gone and makes
    // another, which can't open the old entry.
    TestBed.resetTestingModule();
    store = TestBed.inject(PersistentStore);
    vi.spyOn(console, 'warn').mockReturnValue();
    expect([await store.getADoc('codeset', 'c1'), await store.getPlainData('codeset_c1')]).toEqual([
      [],
      null,
    ]);
    // Needs no force: the copy that can't be opened reads as null, which counts as not stored.
    await store.downloadRemote(codeset());
    expect(await store.getADoc('codeset', 'c1')).toEqual([{ _id: 'codeset_c1', version: 1 }]);
  });

  it('replaces a stored codeset only when forced to', async () => {
    await store.downloadRemote({ _id: 'c1', version: 1 } as never);
    await store.downloadRemote({ _id: 'c1', version: 2 } as never);
    expect(await store.getADoc('codeset', 'c1')).toEqual([{ _id: 'codeset_c1', version: 1 }]);
    await store.downloadRemote({ _id: 'c1', version: 2 } as never, true);
    expect(await store.getADoc('codeset', 'c1')).toEqual([{ _id: 'codeset_c1', version: 2 }]);
  });
});
