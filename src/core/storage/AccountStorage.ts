import type { RuntimeConfigSnapshot } from "../instance/RuntimeConfigStore";
import { Logger } from "../util/Logger";
import { closeOnUpgrade } from "./database";

/** What the list of accounts shows about an account. */
export interface AccountUserData {
  username: string;
  discriminator: string;
  email?: string;
  avatar?: string;
}

export interface StoredAccount {
  userId: string;
  token: string;
  userData?: AccountUserData;
  /** Milliseconds since 1970. */
  lastActive: number;
  /** The instance that the account belongs to. */
  instance: RuntimeConfigSnapshot;
  /** false once the instance has refused the token. */
  isValid?: boolean;
}

export const ACCOUNTS_DATABASE = "NembraAccounts";
const STORE = "accounts";
const TIMEOUT_MS = 5000;

const log = new Logger("AccountStorage");

/** The accounts signed in on this device. Without a database they are kept in memory. */
export const AccountStorage = new (class AccountStorage {
  private database: Promise<IDBDatabase | null> | undefined;
  private readonly memory = new Map<string, StoredAccount>();

  /** Stores the account and marks it valid. */
  async stashAccountData(account: Omit<StoredAccount, "lastActive" | "isValid">): Promise<void> {
    await this.put({ ...account, lastActive: Date.now() });
    log.debug(`Stashed account data for ${account.userId}`);
  }

  async getAllAccounts(): Promise<StoredAccount[]> {
    try {
      const stored = await this.run<StoredAccount[]>("readonly", "getAll accounts", (store) => store.getAll());
      const accounts = new Map((stored ?? []).map((account) => [account.userId, account]));
      // Records that failed to be written are newer than the stored ones.
      for (const [userId, account] of this.memory) accounts.set(userId, account);
      return [...accounts.values()];
    } catch (error) {
      log.error("Failed to fetch stored accounts", error);
      return [...this.memory.values()];
    }
  }

  async deleteAccount(userId: string): Promise<void> {
    this.memory.delete(userId);
    try {
      await this.run("readwrite", "delete account", (store) => store.delete(userId));
      log.debug(`Deleted account data for ${userId}`);
    } catch (error) {
      log.error(`Failed to delete account ${userId}`, error);
      throw error;
    }
  }

  async updateAccountValidity(userId: string, isValid: boolean): Promise<void> {
    try {
      const unwritten = this.memory.get(userId);
      if (unwritten) return await this.put({ ...unwritten, isValid });
      // One transaction reads and writes. Otherwise, an account that another window removes in between would come back.
      await this.run("readwrite", "update account", (store) => {
        const reading = store.get(userId);
        reading.addEventListener("success", () => reading.result && store.put({ ...reading.result, isValid }));
        return reading;
      });
    } catch (error) {
      log.error(`Failed to update validity for account ${userId}`, error);
    }
  }

  private async put(account: StoredAccount): Promise<void> {
    // IndexedDB can't clone observables, so it gets a plain copy.
    const record = JSON.parse(JSON.stringify(account)) as StoredAccount;
    // The database may be missing or just closing. Until a write succeeds, the account is kept in memory.
    this.memory.set(record.userId, record);
    const isWritten = await this.run("readwrite", "put account", (store) => store.put(record));
    if (isWritten !== undefined && this.memory.get(record.userId) === record) this.memory.delete(record.userId);
  }

  /** Runs a request on the database. Resolves with undefined if there is no database. */
  private async run<Result>(
    mode: IDBTransactionMode,
    label: string,
    ask: (store: IDBObjectStore) => IDBRequest,
    mayReopen = true,
  ): Promise<Result | undefined> {
    const database = await this.open();
    if (!database) return undefined;
    try {
      return await settle<Result>(ask(database.transaction(STORE, mode).objectStore(STORE)), label);
    } catch (error) {
      // The browser may close the connection at any time: reopen it once.
      if ((error as Error).name !== "InvalidStateError" || !mayReopen) throw error;
      log.warn(`Database closing during ${label}; opening it again`, error);
      this.database = undefined;
      return this.run(mode, label, ask, false);
    }
  }

  /** Opens the database once. After a failure, the next call tries again. */
  private open(): Promise<IDBDatabase | null> {
    this.database ??= openDatabase().catch((error) => {
      log.warn("IndexedDB init failed; using in-memory fallback", error);
      this.database = undefined;
      return null;
    });
    return this.database;
  }
})();

async function openDatabase(): Promise<IDBDatabase | null> {
  if (typeof indexedDB === "undefined") return null;
  const request = indexedDB.open(ACCOUNTS_DATABASE, 2);
  request.onupgradeneeded = () => {
    if (request.result.objectStoreNames.contains(STORE)) return;
    request.result.createObjectStore(STORE, { keyPath: "userId" }).createIndex("lastActive", "lastActive");
  };
  const database = await settle<IDBDatabase>(request, "open");
  closeOnUpgrade(database);
  return database;
}

function settle<Result>(request: IDBRequest, label: string): Promise<Result> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(`Timeout: IndexedDB ${label} (${TIMEOUT_MS}ms)`)), TIMEOUT_MS);
    request.onsuccess = () => {
      clearTimeout(timer);
      resolve(request.result);
    };
    request.onerror = () => {
      clearTimeout(timer);
      reject(request.error ?? new Error(`IndexedDB ${label} failed`));
    };
  });
}
