import { _isComputingDerivation, createAtom, type IAtom } from "mobx";

/**
 * An observable map for very many records, of which few are on screen. Only observed keys cost more than in a plain
 * map, and an observer of one key ignores the others.
 */
export class RecordMap<Key, Value> {
  private readonly records = new Map<Key, Value>();
  private readonly watched = new Map<Key, IAtom>();
  private readonly whole = createAtom("RecordMap");
  private followers: ((key: Key, former?: Value) => void)[] = [];

  get(key: Key): Value | undefined {
    if (_isComputingDerivation()) this.watch(key);
    return this.records.get(key);
  }

  has(key: Key): boolean {
    return this.get(key) !== undefined;
  }

  get size(): number {
    this.whole.reportObserved();
    return this.records.size;
  }

  keys(): MapIterator<Key> {
    this.whole.reportObserved();
    return this.records.keys();
  }

  values(): MapIterator<Value> {
    this.whole.reportObserved();
    return this.records.values();
  }

  set(key: Key, value: Value): void {
    const former = this.records.get(key);
    if (former === value) return;
    this.records.set(key, value);
    this.reportChanged(key, former);
  }

  delete(key: Key): boolean {
    const isGone = this.records.delete(key);
    if (isGone) this.reportChanged(key);
    return isGone;
  }

  clear(): void {
    const keys = [...this.records.keys()];
    this.records.clear();
    for (const key of keys) this.reportChanged(key);
  }

  /** Calls the listener synchronously on each change, with the replaced value if there is one. Returns the disposer. */
  follow(listener: (key: Key, former?: Value) => void): () => void {
    this.followers.push(listener);
    return () => {
      this.followers = this.followers.filter((other) => other !== listener);
    };
  }

  private watch(key: Key): void {
    let atom = this.watched.get(key);
    if (!atom) {
      const created = createAtom("RecordMap", undefined, () => {
        if (this.watched.get(key) === created) this.watched.delete(key);
      });
      this.watched.set(key, created);
      atom = created;
    }
    atom.reportObserved();
  }

  private reportChanged(key: Key, former?: Value): void {
    for (const tell of this.followers) tell(key, former);
    this.watched.get(key)?.reportChanged();
    this.whole.reportChanged();
  }
}
