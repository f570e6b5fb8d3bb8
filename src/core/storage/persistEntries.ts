import { type ObservableMap, reaction, runInAction } from "mobx";
import { getPage } from "../shell/environment";
import { AppStorage } from "./AppStorage";

/**
 * Keeps a map on the device, as `persistStore` keeps a field, for what must not be lost: all windows share the storage,
 * so each writes only the entries that it has changed itself. With a `delay`, changes in quick succession are
 * written together, at the latest when the page is left.
 */
export function persistEntries<Value>(map: ObservableMap<string, Value>, key: string, field: string, delay = 0) {
  function read() {
    const stored = AppStorage.getJSON<Record<string, unknown>>(key)?.[field];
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

  runInAction(() => map.replace(read()));
  reaction(
    () => new Map(map),
    (now, before) => {
      const stored = read();
      for (const name of before.keys()) if (!now.has(name)) stored.delete(name);
      for (const [name, value] of now) if (value !== before.get(name)) stored.set(name, value);
      AppStorage.setJSON(key, { [field]: [...stored] });
    },
    { scheduler: page ? schedule : undefined },
  );

  return {
    /** Also removes matching entries that other windows have stored. */
    removeWhere(isRemoved: (name: string, value: Value) => boolean) {
      runInAction(() => {
        for (const [name, value] of [...map]) if (isRemoved(name, value)) map.delete(name);
      });
      flush();
      AppStorage.setJSON(key, { [field]: [...read()].filter(([name, value]) => !isRemoved(name, value)) });
    },
  };
}
