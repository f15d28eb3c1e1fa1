import { openKeyValueStorage } from './key-value';
import { facility } from './phone';

/** The phone's key store or keychain. A browser has none: there the values lie in a database of their own. */
export interface SecureStorage {
  get(entry: { key: string }): Promise<{ value?: string }>;
  set(entry: { key: string; value: string }): Promise<void>;
}

export const secureStorage: SecureStorage = facility<SecureStorage>('SecureStorage', async () => {
  const values = await openKeyValueStorage('secure-storage');
  return {
    get: async ({ key }) => ({ value: await values.get(key) }),
    set: ({ key, value }) => values.set(key, value),
  };
});
