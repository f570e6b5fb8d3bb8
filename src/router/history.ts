/** The current URL and the state of its history entry. */
interface HistoryLocation {
  url: URL;
  state: unknown;
  /** The entry's position in the history. Comparing two of them tells whether the user went back or forward. */
  index: number;
  /** Whether the user or the program went back or forward to this entry, instead of adding it. */
  isStep?: boolean;
}

export interface HistoryAdapter {
  readonly location: URL;
  /** The paths of the entries before this one, the latest last. */
  readonly earlierPaths: readonly string[];
  getLocation(): HistoryLocation;
  push(address: URL | string, state?: unknown): void;
  replace(address: URL | string, state?: unknown): void;
  /** The listener is called synchronously on `push` and `replace`, and on each step back or forward. */
  listen(listener: (location: HistoryLocation) => void): () => void;
  go(steps: number): void;
  back(): void;
}

/** The part of a browser window that a history needs. */
type Page = {
  location: { href: string };
  history: Pick<History, "state" | "pushState" | "replaceState" | "go">;
  addEventListener(type: "popstate", listener: () => void): void;
  removeEventListener(type: "popstate", listener: () => void): void;
};

/** The stored state of a history entry. Browsers don't reveal the entries before it, so it contains their paths. */
interface Entry {
  state?: unknown;
  index?: number;
  earlierPaths?: string[];
}

const PATHS_KEPT = 20;

export function createHistoryAdapter(page: Page = globalThis.window ?? createMemoryPage()): HistoryAdapter {
  const listeners = new Set<(location: HistoryLocation) => void>();

  const getEntry = (): Entry => page.history.state ?? {};
  const getEarlierPaths = () => getEntry().earlierPaths ?? [];
  const getLocation = () => {
    const { state = null, index = 0 } = getEntry();
    return { url: new URL(page.location.href), state, index };
  };
  const notify = () => {
    const location = getLocation();
    for (const listener of [...listeners]) listener(location);
  };

  return {
    get location() {
      return getLocation().url;
    },
    get earlierPaths() {
      return getEarlierPaths();
    },
    getLocation,
    push(address, state = null) {
      const { url, index } = getLocation();
      const earlierPaths = [...getEarlierPaths(), url.pathname].slice(-PATHS_KEPT);
      page.history.pushState({ state, index: index + 1, earlierPaths }, "", address);
      notify();
    },
    replace(address, state = null) {
      page.history.replaceState({ ...getEntry(), state }, "", address);
      notify();
    },
    listen(listener) {
      const handlePop = () => listener({ ...getLocation(), isStep: true });
      listeners.add(listener);
      page.addEventListener("popstate", handlePop);
      return () => {
        listeners.delete(listener);
        page.removeEventListener("popstate", handlePop);
      };
    },
    go: (steps) => page.history.go(steps),
    back: () => page.history.go(-1),
  };
}

/** Creates an in-memory window, so that stores that navigate also run under Node. */
export function createMemoryPage(address = "http://localhost/"): Page {
  const entries = [{ href: address, state: null as unknown }];
  let index = 0;
  const listeners = new Set<() => void>();
  const entryAt = (to: string | URL | null | undefined, state: unknown) => ({
    href: new URL(to ?? "", entries[index]?.href).href,
    state,
  });

  return {
    location: {
      get href() {
        return entries[index]!.href;
      },
    },
    history: {
      get state() {
        return entries[index]!.state;
      },
      pushState(state, _title, to) {
        entries.splice(index + 1, entries.length, entryAt(to, state));
        index++;
      },
      replaceState(state, _title, to) {
        entries[index] = entryAt(to, state);
      },
      go(steps = 0) {
        if (!entries[index + steps]) return;
        index += steps;
        for (const listener of [...listeners]) listener();
      },
    },
    addEventListener: (_type, listener) => listeners.add(listener),
    removeEventListener: (_type, listener) => listeners.delete(listener),
  };
}

/** The history that the whole program uses. */
export const appHistory = createHistoryAdapter();
