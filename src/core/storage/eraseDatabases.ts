import { ACCOUNTS_DATABASE } from "./AccountStorage";

/** Erases every database but the list of accounts: people's own pictures and sounds. */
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
