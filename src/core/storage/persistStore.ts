import { action, observable, reaction } from "mobx";
import { getPage } from "../shell/environment";
import { AppStorage, parseJSON, WindowStorage } from "./AppStorage";
import { findKeptEntries, type KeptEntries } from "./KeptEntries";

interface PersistOptions {
  /** Each account has an entry of its own, and the store follows the account of this window. */
  byAccount?: boolean;
  /** Each window keeps its own values, even over a reload. A new window begins with the latest of any. */
  byWindow?: boolean;
  /** Only this window keeps them, over a reload: no other one ever sees them. */
  isPrivate?: boolean;
  /** Milliseconds by which changes in quick succession wait for each other, at the latest until the page is left. */
  delay?: number;
  /**
   * An entry of an older version is replaced, one of a newer version neither read nor changed. A form that older builds
   * would misread needs a new key.
   */
  version?: number;
}

/** The account of this window: the session manager sets it as soon as the session is known. */
export const storageAccount = observable.box<string | null>(null);

/** Of every stored entry: what is to be done when the page is left, and when another window has written. */
const flushes = new Set<() => void>();
const listeners = new Set<(event?: StorageEvent) => void>();

function flushAll(): void {
  for (const flush of flushes) flush();
}

function hearAll(event?: StorageEvent): void {
  for (const hear of listeners) hear(event);
}

getPage()?.addEventListener("pagehide", flushAll);
getPage()?.document.addEventListener("visibilitychange", flushAll);
getPage()?.addEventListener("storage", hearAll);
// A page that the browser has put aside hears nothing until it comes back.
getPage()?.addEventListener("pageshow", ({ persisted }) => persisted && hearAll());

/**
 * Keeps the named fields of a store on the device: restores them at once, and writes them when they change. All windows
 * share the storage, so each writes only the fields, and of maps and sets the entries, that it has changed itself, and
 * takes over what the others write. By default the values belong to the device, whatever its accounts and windows. Words
 * that must outlive two windows writing at the same moment are kept by `persistEntries`.
 */
export function persistStore<Store extends object>(
  store: Store,
  key: string,
  names: readonly (keyof Store & string)[],
  options: PersistOptions = {},
): void {
  const kept = findKeptEntries(store as Record<string, unknown>, names);
  if (!options.byAccount) {
    keepEntry(kept, key, options);
    return;
  }
  let stop: (() => void) | undefined;
  reaction(
    () => storageAccount.get(),
    (account) => {
      stop?.();
      stop = account ? keepEntry(kept, claimEntry(key, account, names), options, account) : undefined;
    },
    { fireImmediately: true },
  );
}

/** How the device looks, sounds and is used tells nothing of the people who used it. */
const IMPERSONAL_KEYS = ["theme", "locale", "AccessibilityStore", "KeybindStore", "SoundStore", "deletionRequest"];

/** Favorites and their names: the platform doesn't keep them, so they wait for their account, which alone is shown them. */
const isHandmade = (key: string) => key.startsWith("FavoritesStore:") && AppStorage.getItem(key)?.includes("[{");

/** Erases what might tell the next person of those before. */
export function forgetPeople(): void {
  for (const key of AppStorage.getKeys())
    if (!IMPERSONAL_KEYS.includes(key) && !isHandmade(key)) AppStorage.removeItem(key);
}

/** Erases what is kept of an account that leaves the device, except what it has made by hand. */
export function forgetEntries(account: string): void {
  for (const storage of [AppStorage, WindowStorage])
    for (const key of storage.getKeys()) if (key.endsWith(`:${account}`) && !isHandmade(key)) storage.removeItem(key);
}

interface StoredEntry {
  [field: string]: unknown;
  version?: number;
  /** What the last write changed: fields, and entries of maps and sets. */
  changed?: readonly string[];
}

/** Returns what ends it and puts the fields back. */
function keepEntry(
  kept: readonly KeptEntries[],
  key: string,
  { byWindow, isPrivate, delay, version = 0 }: PersistOptions,
  account?: string,
): () => void {
  const storage = isPrivate ? WindowStorage : AppStorage;
  /** Undefined if only a newer build may touch the entry. */
  function readEntry(): StoredEntry | undefined {
    const entry = storage.getJSON<StoredEntry>(key);
    const storedVersion = entry?.version ?? 0;
    if (storedVersion > version) return undefined;
    return entry && storedVersion === version ? entry : {};
  }

  const receive = action((entry: StoredEntry | undefined, changed?: readonly string[]) => {
    if (entry) for (const entries of kept) entries.receive(entry, changed);
  });

  function write(): void {
    // A store that is emptied for the next account must not empty the entry of the last.
    if (account && account !== storageAccount.get()) return;
    if (byWindow) {
      const own = {};
      for (const entries of kept) entries.write(own);
      WindowStorage.setJSON(key, own);
    }
    const unsaved = kept.map((entries) => entries.getUnsaved());
    const changed = unsaved.flat();
    const entry = changed.length > 0 && readEntry();
    if (!entry) return;
    for (const [index, entries] of kept.entries()) if (unsaved[index]!.length > 0) entries.write(entry, unsaved[index]);
    // What can't be stored stays unsaved, and so goes with the next write.
    if (!storage.setJSON(key, { ...entry, version: version || undefined, changed })) return;
    for (const entries of kept) entries.handleSaved();
  }

  /** Never answers with a write, or two windows might go on for ever: what is lost goes with this one's next write. */
  const hear = action((event?: StorageEvent) => {
    if (event && event.key !== null && event.key !== key) return;
    if (event?.newValue === null) for (const entries of kept) entries.reset();
    // This window may have written since then, so what counts is the storage.
    receive(readEntry(), parseJSON<StoredEntry>(event?.newValue)?.changed);
  });

  receive(readEntry());
  const own = byWindow && WindowStorage.getJSON<StoredEntry>(key);
  if (own) receive(own);
  if (byWindow || kept.some((entries) => entries.hasLost)) write();
  const stopWriting = reaction(
    () => kept.map((entries) => entries.getChanged()),
    (changes) => changes.some((names) => names.length > 0) && write(),
    { scheduler: delay && getPage() ? (run) => setTimeout(run, delay) : undefined },
  );
  flushes.add(write);
  if (!byWindow && !isPrivate) listeners.add(hear);
  return action(() => {
    stopWriting();
    flushes.delete(write);
    listeners.delete(hear);
    for (const entries of kept) entries.reset();
  });
}

/** The account's own key. What earlier builds kept for all accounts together goes to the first one that comes by. */
function claimEntry(key: string, account: string, names: readonly string[]): string {
  const ownKey = `${key}:${account}`;
  const shared = AppStorage.getItem(ownKey) ? null : AppStorage.getJSON<StoredEntry>(key);
  if (!shared) return ownKey;
  const [own, others]: [StoredEntry, StoredEntry] = [{}, {}];
  for (const [name, value] of Object.entries(shared)) (names.includes(name) ? own : others)[name] = value;
  AppStorage.setJSON(ownKey, own);
  if (Object.keys(others).length > 0) AppStorage.setJSON(key, others);
  else AppStorage.removeItem(key);
  return ownKey;
}
