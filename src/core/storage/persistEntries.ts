import { type ObservableMap, reaction, runInAction } from "mobx";
import { getPage } from "../shell/environment";
import { AppStorage } from "./AppStorage";

/**
 * Keeps a map on the device, as `persistStore` keeps a field, for what must not be lost: all windows share the storage,
 * so each writes only the entries that it has changed itself. With a `delay`, changes in quick succession are
 * written together, at the latest when the page is left.
 */
export function persistEntries<Value>(map: ObservableMap<string, Value>, key: string, field: string, delay = 0) {
  function read(entry = AppStorage.getJSON<Record<string, unknown>>(key)) {
    const stored = entry?.[field];
    return new Map(Array.isArray(stored) ? (stored.filter(Array.isArray) as [string, Value][]) : []);
  }

  const page = delay ? getPage() : undefined;
  let pending: (() => void) | undefined;
  function flush() {
    const write = pending;
    pending = undefined;
    write?.();
  }
  function schedule(write: () => void) {
    pending = write;
    setTimeout(flush, delay);
  }
  page?.addEventListener("pagehide", flush);
  page?.document.addEventListener("visibilitychange", flush);

  /** The entries as this window last wrote or received them. */
  let saved = read();
  runInAction(() => map.replace(saved));
  reaction(
    () => new Map(map),
    (now) => {
      const changed = findChanged(saved, now);
      saved = now;
      if (changed.length > 0) write(changed);
    },
    { scheduler: page ? schedule : undefined },
  );

  function write(changed: readonly string[]) {
    const stored = read();
    for (const name of changed) copyEntry(saved, stored, name);
    AppStorage.setJSON(key, { [field]: [...stored], changed });
  }

  return {
    /** Takes over what other windows change, except entries with unsaved changes here. For primitive values only. */
    followOtherWindows() {
      getPage()?.addEventListener("storage", (event) => {
        if (event.key !== key || !event.newValue) return;
        const entry = JSON.parse(event.newValue);
        const now = read(entry);
        runInAction(() => {
          for (const name of entry.changed ?? findChanged(saved, now)) {
            if (map.get(name) === saved.get(name)) copyEntry(now, map, name);
            copyEntry(now, saved, name);
          }
        });
        // The other window had not seen this one's last change when it wrote.
        const lost = findChanged(saved, now);
        if (lost.length > 0) write(lost);
      });
    },

    /** Also removes matching entries that other windows have stored. */
    removeWhere(isRemoved: (name: string, value: Value) => boolean) {
      runInAction(() => {
        for (const [name, value] of [...map]) if (isRemoved(name, value)) map.delete(name);
      });
      flush();
      write([...read()].flatMap(([name, value]) => (isRemoved(name, value) ? name : [])));
    },
  };
}

const findChanged = <Value>(before: Map<string, Value>, now: Map<string, Value>) =>
  [...new Set([...before.keys(), ...now.keys()])].filter((name) => before.get(name) !== now.get(name));

function copyEntry<Value>(from: Map<string, Value>, to: Map<string, Value>, name: string): void {
  if (from.has(name)) to.set(name, from.get(name)!);
  else to.delete(name);
}
