import { isObservableMap, isObservableSet } from "mobx";

const isMap = (value: unknown): value is Map<string, unknown> => value instanceof Map || isObservableMap(value);
const isSet = (value: unknown): value is Set<string> => value instanceof Set || isObservableSet(value);

/**
 * A store's field, and what the storage holds of it. Maps and sets are kept by entry; a plain value is the only entry of
 * its field and has the field's name.
 */
export class KeptField {
  /** Each entry as JSON, like `saved`: values are compared by their contents. */
  private readonly initial: Map<string, string>;
  /** As this window last wrote or received them. */
  private saved: Map<string, string>;
  /** Undone in the storage by another window, which had not seen them or doesn't know the field. */
  private readonly lost = new Set<string>();
  /** What entries were before they changed while this window was open. */
  private readonly former = new Map<string, string | undefined>();

  constructor(
    private readonly store: Record<string, unknown>,
    readonly name: string,
  ) {
    this.initial = toJson(this.getEntries());
    this.saved = new Map(this.initial);
  }

  /** The names of the entries that were changed here and aren't saved yet. */
  getChanged(): string[] {
    return findDifferent(this.saved, toJson(this.getEntries()));
  }

  getUnsaved(): string[] {
    return [...new Set([...this.getChanged(), ...this.lost])];
  }

  /** What to store in the place of `stored`: the entries named as they are here, by default all, the others as there. */
  merge(stored?: unknown, names: Iterable<string> = this.getEntries().keys()): unknown {
    const own = this.getEntries();
    const entries = this.read(stored) ?? new Map<string, unknown>();
    for (const name of names) copyEntry(own, entries, name);
    const value = this.store[this.name];
    if (isMap(value)) return [...entries];
    return isSet(value) ? [...entries.keys()] : entries.get(this.name);
  }

  handleSaved(): void {
    const now = toJson(this.getEntries());
    for (const name of findDifferent(this.saved, now)) this.save(name, now);
    this.lost.clear();
  }

  /**
   * Takes over what is stored, except what was changed here and isn't saved yet. `changed` names the entries that the
   * other window has changed: where others differ, it hadn't seen this one's when it wrote.
   */
  receive(stored: unknown, changed?: readonly string[]): void {
    const received = this.read(stored);
    this.lost.clear();
    if (!received) {
      for (const name of this.saved.keys()) this.lost.add(name);
      return;
    }
    const own = this.getEntries();
    const [now, then] = [toJson(own), toJson(received)];
    const different = findDifferent(this.saved, then);
    // Early builds write all that they know and don't say what they changed. What was so before is old news.
    const isOld = (name: string) => this.former.has(name) && this.former.get(name) === then.get(name);
    for (const name of different) {
      if (changed ? !changed.includes(name) : isOld(name)) {
        this.lost.add(name);
        continue;
      }
      if (now.get(name) === this.saved.get(name)) copyEntry(received, own, name);
      this.save(name, then);
      if (!changed) this.former.delete(name);
    }
    if (different.length > this.lost.size) this.assign(own);
  }

  /** Back to what the field was before anything was restored. */
  reset(): void {
    this.assign(new Map([...this.initial].map(([name, json]) => [name, JSON.parse(json)])));
    this.saved = new Map(this.initial);
    this.lost.clear();
    this.former.clear();
  }

  private save(name: string, entries: Map<string, string>): void {
    if (!this.former.has(name)) this.former.set(name, this.saved.get(name));
    copyEntry(entries, this.saved, name);
  }

  private getEntries(): Map<string, unknown> {
    const value = this.store[this.name];
    if (isMap(value)) return new Map(value);
    return new Map(isSet(value) ? [...value].map((member) => [member, true]) : [[this.name, value]]);
  }

  private assign(entries: Map<string, unknown>): void {
    const value = this.store[this.name];
    if (isObservableMap(value)) value.replace(entries);
    else if (isObservableSet(value)) value.replace([...entries.keys()]);
    else if (isMap(value)) this.store[this.name] = entries;
    else if (isSet(value)) this.store[this.name] = new Set(entries.keys());
    else this.store[this.name] = entries.get(this.name);
  }

  /** It may come from another build or be damaged: what isn't of the field's kind doesn't count. */
  private read(stored: unknown): Map<string, unknown> | undefined {
    const value = this.store[this.name];
    const isList = Array.isArray(stored);
    if (stored === undefined) return undefined;
    if (isMap(value)) return isList ? new Map(stored.filter(Array.isArray) as [string, unknown][]) : undefined;
    if (isSet(value)) return isList ? new Map(stored.map((member) => [member, true])) : undefined;
    return value == null || isList === Array.isArray(value) ? new Map([[this.name, stored]]) : undefined;
  }
}

const toJson = (entries: Map<string, unknown>) =>
  new Map([...entries].map(([name, value]) => [name, JSON.stringify(value)]));

const findDifferent = (before: Map<string, string>, now: Map<string, string>): string[] =>
  [...new Set([...before.keys(), ...now.keys()])].filter((name) => before.get(name) !== now.get(name));

function copyEntry<Value>(from: Map<string, Value>, to: Map<string, Value>, name: string): void {
  if (from.has(name)) to.set(name, from.get(name)!);
  else to.delete(name);
}
