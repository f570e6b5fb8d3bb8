import { isObservableMap, isObservableSet } from "mobx";
import { parseJSON } from "./AppStorage";

type Entries = Map<string, unknown>;
type Fields = Record<string, unknown>;

/** Where entries come from: the plain fields of a store, or one of its maps and sets. */
interface Source {
  get(): Entries;
  set(entries: Entries): void;
  read(stored: Fields): Entries;
  write(stored: Fields, entries: Entries): void;
  /** Whether a missing entry was removed: the other build may not know it. */
  isKnown(stored: Fields, name: string): boolean;
}

/** Entries of a store, each kept for itself, and what the storage holds of them. */
export class KeptEntries {
  /** Everything is compared by its contents, as JSON. */
  private readonly initial: Map<string, string>;
  /** As this window last wrote or received them. */
  private saved: Map<string, string>;
  /** Undone in the storage by another window, which had not seen or doesn't know them. */
  private readonly lost = new Set<string>();
  /** What they were before they changed while this window was open. */
  private readonly former = new Map<string, string | undefined>();

  constructor(private readonly source: Source) {
    this.initial = toJson(source.get());
    this.saved = new Map(this.initial);
  }

  get hasLost(): boolean {
    return this.lost.size > 0;
  }

  /** The names of those that were changed here and aren't saved yet. */
  getChanged(): string[] {
    return findDifferent(this.saved, toJson(this.source.get()));
  }

  getUnsaved(): string[] {
    return [...new Set([...this.getChanged(), ...this.lost])];
  }

  /** Puts the entries named into what is stored, by default all, and leaves the others as they are there. */
  write(stored: Fields, names: Iterable<string> = this.source.get().keys()): void {
    const own = this.source.get();
    const entries = this.source.read(stored);
    for (const name of names) copyEntry(own, entries, name);
    this.source.write(stored, entries);
  }

  handleSaved(): void {
    const now = toJson(this.source.get());
    for (const name of findDifferent(this.saved, now)) this.save(name, now);
    this.lost.clear();
  }

  /**
   * Takes over what is stored, except what was changed here and isn't saved yet. `changed` names the entries that the
   * other window has changed: where others differ, it hadn't seen this one's when it wrote.
   */
  receive(stored: Fields, changed?: readonly string[]): void {
    const received = this.source.read(stored);
    const then = toJson(received);
    const different = findDifferent(this.saved, then);
    this.lost.clear();
    if (different.length === 0) return;
    const own = this.source.get();
    const now = toJson(own);
    // Early builds write all that they know and don't say what they changed. What was so before is old news.
    const isOld = (name: string) => this.former.has(name) && this.former.get(name) === then.get(name);
    for (const name of different) {
      if (!this.source.isKnown(stored, name) || (changed ? !changed.includes(name) : isOld(name))) {
        this.lost.add(name);
        continue;
      }
      if (now.get(name) === this.saved.get(name)) copyEntry(received, own, name);
      this.save(name, then);
      if (!changed) this.former.delete(name);
    }
    if (different.length > this.lost.size) this.source.set(own);
  }

  /** Back to what they were before anything was restored. */
  reset(): void {
    this.source.set(new Map([...this.initial].map(([name, json]) => [name, parseJSON(json)])));
    this.saved = new Map(this.initial);
    this.lost.clear();
    this.former.clear();
  }

  private save(name: string, entries: Map<string, string>): void {
    if (!this.former.has(name)) this.former.set(name, this.saved.get(name));
    copyEntry(entries, this.saved, name);
  }
}

/** Which fields of a store are kept entry by entry. */
export function findKeptEntries(store: Fields, names: readonly string[]): KeptEntries[] {
  const isCollection = (name: string) => isMap(store[name]) || isSet(store[name]);
  const plain = names.filter((name) => !isCollection(name));
  const collections = names.filter(isCollection).map((name) => new KeptEntries(collection(store, name)));
  return plain.length > 0 ? [new KeptEntries(plainFields(store, plain)), ...collections] : collections;
}

const isMap = (value: unknown): value is Entries => value instanceof Map || isObservableMap(value);
const isSet = (value: unknown): value is Set<string> => value instanceof Set || isObservableSet(value);

function plainFields(store: Fields, names: readonly string[]): Source {
  /** A damaged entry may hold a list where there is none, or the other way round. */
  const isKnown = (stored: Fields, name: string) =>
    stored[name] !== undefined && (store[name] == null || Array.isArray(stored[name]) === Array.isArray(store[name]));
  const pick = (fields: Fields, isPicked: (name: string) => boolean) => {
    const entries: Entries = new Map();
    for (const name of names) if (isPicked(name)) entries.set(name, fields[name]);
    return entries;
  };
  return {
    isKnown,
    get: () => pick(store, () => true),
    set: (entries) => void Object.assign(store, Object.fromEntries(entries)),
    read: (stored) => pick(stored, (name) => isKnown(stored, name)),
    write: (stored, entries) => void Object.assign(stored, Object.fromEntries(entries)),
  };
}

/** The members of a set lead to `true`. */
function collection(store: Fields, field: string): Source {
  const toSet = (members: Iterable<string>): Entries => new Map([...members].map((member) => [member, true]));
  const isKnown = (stored: Fields) => Array.isArray(stored[field]);
  return {
    isKnown,
    get() {
      const value = store[field];
      return isMap(value) ? new Map(value) : toSet(value as Set<string>);
    },
    set(entries) {
      const value = store[field];
      if (isObservableMap(value)) value.replace(entries);
      else if (isObservableSet(value)) value.replace([...entries.keys()]);
      else store[field] = isMap(value) ? entries : new Set(entries.keys());
    },
    read(stored) {
      const list = isKnown(stored) ? (stored[field] as unknown[]) : [];
      return isMap(store[field]) ? new Map(list.filter(Array.isArray) as [string, unknown][]) : toSet(list as string[]);
    },
    write: (stored, entries) => {
      stored[field] = isMap(store[field]) ? [...entries] : [...entries.keys()];
    },
  };
}

// Plain loops: at the start these run for some 300 fields.
function toJson(entries: Entries): Map<string, string> {
  const json = new Map<string, string>();
  for (const [name, value] of entries) json.set(name, JSON.stringify(value));
  return json;
}

function findDifferent(before: Map<string, string>, now: Map<string, string>): string[] {
  const names: string[] = [];
  for (const [name, json] of now) if (before.get(name) !== json) names.push(name);
  for (const name of before.keys()) if (!now.has(name)) names.push(name);
  return names;
}

function copyEntry<Value>(from: Map<string, Value>, to: Map<string, Value>, name: string): void {
  if (from.has(name)) to.set(name, from.get(name)!);
  else to.delete(name);
}
