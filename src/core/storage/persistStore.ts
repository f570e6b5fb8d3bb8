import { isObservableMap, isObservableSet, reaction, runInAction } from "mobx";
import { getPage } from "../shell/environment";
import { Logger } from "../util/Logger";
import { AppStorage } from "./AppStorage";

const LAZY_MS = 100;

const log = new Logger("StorePersistence");
const stopWriting = new Map<string, () => void>();

const isMap = (value: unknown): value is Map<unknown, unknown> => value instanceof Map || isObservableMap(value);
const isSet = (value: unknown): value is Set<unknown> => value instanceof Set || isObservableSet(value);

interface PersistOptions {
  version?: number;
  /** Writes a moment later, for what changes between a click and its frame. */
  isLazy?: boolean;
}

function runSoon(write: () => void): void {
  const page = getPage();
  function run() {
    page?.removeEventListener("pagehide", run);
    write();
  }
  page?.addEventListener("pagehide", run);
  setTimeout(run, LAZY_MS);
}

/**
 * Keeps the named fields of a store on the device: restores them at once, and writes them again whenever one of them
 * changes. A field that is a map or a set in the store becomes one again.
 */
export async function persistStore<Store extends object>(
  store: Store,
  key: string,
  fields: readonly (keyof Store & string)[],
  { version, isLazy }: PersistOptions = {},
): Promise<void> {
  stopWriting.get(key)?.();
  const entry = AppStorage.getJSON<Partial<Store> & { version?: number }>(key);
  if (entry && typeof entry === "object" && entry.version === version) {
    runInAction(() => {
      for (const field of fields) if (Object.hasOwn(entry, field)) restoreField(store, field, entry[field]);
    });
  }
  const write = reaction(
    () => JSON.stringify({ ...Object.fromEntries(fields.map((field) => [field, toPlain(store[field])])), version }),
    (text) => AppStorage.setItem(key, text),
    { fireImmediately: true, scheduler: isLazy ? runSoon : undefined },
  );
  stopWriting.set(key, write);
}

export function stopPersistingStore(_store: object, key: string): void {
  stopWriting.get(key)?.();
  stopWriting.delete(key);
  log.debug(`Stopped persisting store: ${key}`);
}

const toPlain = (value: unknown) => (isMap(value) || isSet(value) ? [...value] : value);

/** What was stored may come from an older build: a list is only taken for a list, a map or a set. */
function restoreField<Store extends object>(store: Store, field: keyof Store, stored: unknown): void {
  const current: unknown = store[field];
  const isList = Array.isArray(stored);
  if (isList !== (Array.isArray(current) || isMap(current) || isSet(current)) && current != null) return;
  if (isObservableMap(current) || isObservableSet(current)) current.replace(stored as never);
  else if (isMap(current)) store[field] = new Map(stored as []) as never;
  else if (isSet(current)) store[field] = new Set(stored as []) as never;
  else store[field] = stored as never;
}
