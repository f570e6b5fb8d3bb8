import { ACCOUNTS_DATABASE } from "./AccountStorage";

/** Deletes the databases with the user's own images and sounds: all except the list of accounts. */
export async function eraseDatabases(): Promise<void> {
  for (const { name } of (await globalThis.indexedDB?.databases()) ?? []) {
    if (!name || name === ACCOUNTS_DATABASE) continue;
    await new Promise<void>((resolve, reject) => {
      const request = indexedDB.deleteDatabase(name);
      request.onsuccess = () => resolve();
      request.onerror = () => reject(request.error ?? new Error(`Failed to delete ${name}`));
    });
  }
}
