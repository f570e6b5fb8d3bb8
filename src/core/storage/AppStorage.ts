import { getLocalStorage } from "../shell/environment";

/** The storage may be missing, full or forbidden: reading then finds nothing and writing has no effect. */
function attempt<Result>(use: (storage: Storage) => Result): Result | null {
  try {
    const storage = getLocalStorage();
    return storage ? use(storage) : null;
  } catch {
    return null;
  }
}

/** Small settings and the session's keys, as text under the very key given. */
export const AppStorage = {
  getItem: (key: string): string | null => attempt((storage) => storage.getItem(key)),

  /** Answers whether it was stored. */
  setItem: (key: string, value: string): boolean =>
    attempt((storage) => {
      storage.setItem(key, value);
      return true;
    }) ?? false,

  removeItem(key: string): void {
    attempt((storage) => storage.removeItem(key));
  },

  /** Everything this page has stored, of every owner. */
  clear(): void {
    attempt((storage) => storage.clear());
  },

  /** The type is not checked: the caller wrote the value. */
  getJSON<Value>(key: string): Value | null {
    try {
      return JSON.parse(AppStorage.getItem(key) ?? "null") as Value | null;
    } catch {
      return null;
    }
  },

  setJSON: (key: string, value: unknown): boolean => AppStorage.setItem(key, JSON.stringify(value)),
};
