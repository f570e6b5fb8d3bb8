import { closeOnUpgrade } from "./database";

/** Returns a function that runs requests on a database, which is opened on first use, and again after a failure. */
export function lazyDatabase(name: string, version: number, stores: Record<string, IDBObjectStoreParameters>) {
  let opening: Promise<IDBDatabase> | undefined;

  async function open(): Promise<IDBDatabase> {
    const request = indexedDB.open(name, version);
    request.onupgradeneeded = () => {
      for (const [store, options] of Object.entries(stores))
        if (!request.result.objectStoreNames.contains(store)) request.result.createObjectStore(store, options);
    };
    return new Promise((resolve, reject) => {
      request.onsuccess = () => {
        closeOnUpgrade(request.result, () => {
          opening = undefined;
        });
        resolve(request.result);
      };
      request.onerror = () => reject(new Error("Failed to open IndexedDB", { cause: request.error }));
    });
  }

  /** Runs one request, and resolves once it is committed: a full disk causes an error only then. */
  return async function run<Result>(
    store: string,
    mode: IDBTransactionMode,
    ask: (store: IDBObjectStore) => IDBRequest,
  ): Promise<Result> {
    opening ??= open().catch((error) => {
      opening = undefined;
      throw error;
    });
    const transaction = (await opening).transaction(store, mode);
    const request = ask(transaction.objectStore(store));
    return new Promise((resolve, reject) => {
      transaction.oncomplete = () => resolve(request.result);
      transaction.onabort = () =>
        reject(new Error(`Failed to use "${store}" of ${name}`, { cause: transaction.error }));
    });
  };
}
