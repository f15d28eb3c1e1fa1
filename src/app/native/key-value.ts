/** Texts by key in the app's private storage. Keys are listed in ascending order of their characters. */
export interface KeyValueStorage {
  keys(): Promise<string[]>;
  get(key: string): Promise<string | undefined>;
  set(key: string, value: string): Promise<void>;
  remove(key: string): Promise<void>;
}

/** The web view's indexed database, or its local storage where that can't be opened. */
export async function openKeyValueStorage(name: string): Promise<KeyValueStorage> {
  try {
    return new IndexedStorage(await openDatabase(name));
  } catch {
    return new PrefixedLocalStorage(`${name}/`);
  }
}

async function openDatabase(name: string): Promise<IDBDatabase> {
  const database = await openVersion(name);
  if (database.objectStoreNames.contains('values')) return database;
  // An earlier version of the app has laid it out in another way.
  database.close();
  return openVersion(name, database.version + 1);
}

/** Without a number the version that is there, or the first. */
function openVersion(name: string, version?: number): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(name, version);
    request.onupgradeneeded = () => request.result.createObjectStore('values');
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

class IndexedStorage implements KeyValueStorage {
  constructor(private readonly database: IDBDatabase) {}

  keys = () => this.run<string[]>('readonly', (values) => values.getAllKeys() as IDBRequest<string[]>);
  get = (key: string) => this.run<string | undefined>('readonly', (values) => values.get(key));
  set = (key: string, value: string) => this.run<void>('readwrite', (values) => values.put(value, key));
  remove = (key: string) => this.run<void>('readwrite', (values) => values.delete(key));

  private run<T>(mode: IDBTransactionMode, ask: (values: IDBObjectStore) => IDBRequest): Promise<T> {
    return new Promise((resolve, reject) => {
      const transaction = this.database.transaction('values', mode);
      const request = ask(transaction.objectStore('values'));
      transaction.oncomplete = () => resolve(request.result as T);
      transaction.onerror = transaction.onabort = () => reject(transaction.error);
    });
  }
}

class PrefixedLocalStorage implements KeyValueStorage {
  constructor(private readonly prefix: string) {}

  async keys() {
    return Object.keys(localStorage)
      .filter((key) => key.startsWith(this.prefix))
      .map((key) => key.slice(this.prefix.length))
      .sort();
  }

  async get(key: string) {
    return localStorage.getItem(this.prefix + key) ?? undefined;
  }

  async set(key: string, value: string) {
    localStorage.setItem(this.prefix + key, value);
  }

  async remove(key: string) {
    localStorage.removeItem(this.prefix + key);
  }
}
