import { action, type ObservableMap, reaction, runInAction } from "mobx";
import { getPage } from "../shell/environment";
import { AppStorage } from "./AppStorage";

/**
 * Keeps a map on the device, as `persistStore` keeps a field, for what must not be lost. Every entry has a key of its
 * own, so that windows that write at the same moment can't undo what the other has written. With a `delay`, changes in
 * quick succession are written together, at the latest when the page is left.
 */
export function persistEntries<Value>(map: ObservableMap<string, Value>, key: string, delay = 0) {
  const prefix = `${key}/`;
  const read = (name: string) => AppStorage.getJSON<Value>(prefix + name);
  const getStoredNames = () =>
    AppStorage.getKeys().flatMap((entryKey) => (entryKey.startsWith(prefix) ? entryKey.slice(prefix.length) : []));

  /** The entries as this window last wrote or heard them. */
  const saved = new Map<string, Value>();
  /** Those that it wrote. */
  const written = new Set<string>();
  for (const name of getStoredNames()) setOrDelete(saved, name, read(name));
  runInAction(() => map.replace(saved));

  function write(): void {
    for (const name of new Set([...saved.keys(), ...map.keys()])) {
      const value = map.get(name);
      if (value === saved.get(name)) continue;
      if (value === undefined) AppStorage.removeItem(prefix + name);
      // What couldn't be stored stays different, and so is tried again with the next change.
      else if (!AppStorage.setItem(prefix + name, JSON.stringify(value))) continue;
      setOrDelete(saved, name, value);
      written.add(name);
    }
  }

  const page = getPage();
  reaction(() => [...map], write, { scheduler: page && delay ? (run) => setTimeout(run, delay) : undefined });
  page?.addEventListener("pagehide", write);
  page?.document.addEventListener("visibilitychange", write);

  function hear(name: string): void {
    const isUnsaved = map.get(name) !== saved.get(name);
    // This window may have written since the event, so what counts is the storage.
    const value = read(name);
    setOrDelete(saved, name, value);
    written.delete(name);
    if (!isUnsaved) setOrDelete(map, name, value);
  }

  return {
    /** Takes over what another window has written, unless the entry has unsaved changes here. */
    hear: action(hear),

    /**
     * Takes over what other windows change, except entries with unsaved changes here. Those that `isOwn` names stay as
     * this window has them, and what it wrote there is stored once more when the page is left. What it only shows may
     * have been sent by now.
     */
    followOtherWindows(isOwn = (_name: string) => false) {
      const follow = action((name: string) => {
        if (!isOwn(name)) hear(name);
        else if (written.delete(name)) saved.delete(name);
      });
      page?.addEventListener("storage", ({ key: changed }) => {
        if (changed === null) for (const name of [...saved.keys()]) follow(name);
        else if (changed.startsWith(prefix)) follow(changed.slice(prefix.length));
      });
    },

    /** Also removes matching entries that other windows have stored. */
    removeWhere(isRemoved: (name: string, value: Value) => boolean) {
      for (const name of getStoredNames()) {
        const value = read(name);
        if (value !== null && isRemoved(name, value)) AppStorage.removeItem(prefix + name);
      }
      runInAction(() => {
        for (const [name, value] of [...map]) if (isRemoved(name, value)) map.delete(name);
      });
      write();
    },
  };
}

function setOrDelete<Value>(map: Map<string, Value>, name: string, value: Value | null | undefined): void {
  if (value === null || value === undefined) map.delete(name);
  else map.set(name, value);
}
