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

  const page = getPage();
  let pending: (() => void) | undefined;
  function flush() {
    const run = pending;
    pending = undefined;
    run?.();
  }
  function flushAll() {
    flush();
    if (lost.size > 0) write([]);
  }
  function schedule(write: () => void) {
    pending = write;
    setTimeout(flush, delay);
  }
  page?.addEventListener("pagehide", flushAll);
  page?.document.addEventListener("visibilitychange", flushAll);

  /** The entries as this window last wrote or received them. */
  const saved = read();
  /** Written here, and not yet seen in what another window has written. */
  const written = new Set<string>();
  /** Written here, but overwritten by a window that had not seen them. */
  const lost = new Set<string>();
  runInAction(() => map.replace(saved));
  reaction(
    () => new Map(map),
    (now) => {
      const changed = findChanged(saved, now);
      if (changed.length > 0) write(changed);
    },
    { scheduler: page && delay ? schedule : undefined },
  );

  function write(changed: readonly string[]) {
    const names = [...new Set([...changed, ...lost])];
    const stored = read();
    for (const name of names) copyEntry(map, stored, name);
    // What couldn't be written still differs from `saved`, and so goes with the next attempt.
    if (!AppStorage.setJSON(key, { [field]: [...stored], changed: names })) return;
    for (const name of names) {
      copyEntry(map, saved, name);
      written.add(name);
    }
    lost.clear();
  }

  return {
    /**
     * Takes over what other windows change, except entries with unsaved changes here. It never writes in answer, or two
     * windows might go on for ever: what is lost goes with this window's next write, at the latest when it is left.
     */
    followOtherWindows() {
      getPage()?.addEventListener("storage", (event) => {
        if (event.key !== key || !event.newValue) return;
        const entry = JSON.parse(event.newValue);
        const now = read(entry);
        const changed = new Set<string>(entry.changed ?? findChanged(saved, now));
        runInAction(() => {
          for (const name of changed) {
            if (isSame(map.get(name), saved.get(name))) copyEntry(now, map, name);
            copyEntry(now, saved, name);
          }
        });
        for (const name of written) {
          if (isSame(saved.get(name), now.get(name))) written.delete(name);
          else lost.add(name);
        }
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
  [...new Set([...before.keys(), ...now.keys()])].filter((name) => !isSame(before.get(name), now.get(name)));

/** By contents: what comes from another window is never the same object. */
const isSame = (a: unknown, b: unknown) => a === b || JSON.stringify(a) === JSON.stringify(b);

function copyEntry<Value>(from: Map<string, Value>, to: Map<string, Value>, name: string): void {
  if (from.has(name)) to.set(name, from.get(name)!);
  else to.delete(name);
}
