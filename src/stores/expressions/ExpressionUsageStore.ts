import { action, observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";

const HOUR = 3_600_000;
const WEEK = 168 * HOUR;

interface Usage {
  count: number;
  lastUsed: number;
}

/**
 * Which expressions of one kind the user picks on this device, which of them are favorites, and which sections of the
 * picker are closed. A deleted expression keeps its entry, which never matches again.
 */
export class ExpressionUsageStore<Expression> {
  readonly usage = observable.map<string, Usage>([], { deep: false });
  readonly favorites = observable.set<string>();
  readonly collapsedCategories = observable.set<string>();

  constructor(
    name: string,
    /** The storage keys of `usage` and `favorites`. */
    [usageField, favoritesField]: [string, string],
    /** A stable key for an expression. */
    readonly keyOf: (expression: Expression) => string,
    private readonly frecentLimit: number,
  ) {
    const { usage, favorites, collapsedCategories } = this;
    const stored: Record<string, unknown> = { [usageField]: usage, [favoritesField]: favorites, collapsedCategories };
    persistStore(stored, name, Object.keys(stored));
  }

  @action track(expression: Expression): void {
    const key = this.keyOf(expression);
    this.usage.set(key, { count: (this.usage.get(key)?.count ?? 0) + 1, lastUsed: Date.now() });
  }

  @action toggleFavorite(expression: Expression): void {
    toggle(this.favorites, this.keyOf(expression));
  }

  isFavorite(expression: Expression): boolean {
    return this.favorites.has(this.keyOf(expression));
  }

  @action toggleCategory(category: string): void {
    toggle(this.collapsedCategories, category);
  }

  isCategoryCollapsed(category: string): boolean {
    return this.collapsedCategories.has(category);
  }

  /** Frecency: the use count, up to doubled if the last use was within a week. */
  getFrecencyScore(expression: Expression): number {
    const usage = this.usage.get(this.keyOf(expression));
    return usage ? usage.count * (1 + Math.max(0, 1 - (Date.now() - usage.lastUsed) / WEEK)) : 0;
  }

  /** Returns the expressions the user has picked before, sorted by frecency. */
  getFrecent<Item extends Expression>(expressions: readonly Item[], limit = this.frecentLimit): Item[] {
    return sortByScore(this.filterByKey(expressions, this.usage.keys()), (expression) =>
      this.getFrecencyScore(expression),
    ).slice(0, limit);
  }

  /** Returns the expressions the user has picked before, by frecency, then the others in the given order. */
  sortByFrecency<Item extends Expression>(expressions: readonly Item[]): Item[] {
    const used = new Set(this.getFrecent(expressions, Number.POSITIVE_INFINITY));
    return used.size === 0 ? [...expressions] : [...used, ...expressions.filter((expression) => !used.has(expression))];
  }

  getFavorites<Item extends Expression>(expressions: readonly Item[]): Item[] {
    return this.filterByKey(expressions, this.favorites);
  }

  /**
   * Returns the expressions whose key is in `keys`. These are copied into a plain set: looking up ten thousand emoji in
   * an observable one would create as many MobX atoms.
   */
  private filterByKey<Item extends Expression>(expressions: readonly Item[], keys: Iterable<string>): Item[] {
    const wanted = new Set(keys);
    return wanted.size === 0 ? [] : expressions.filter((expression) => wanted.has(this.keyOf(expression)));
  }
}

const toggle = (set: Set<string>, key: string): void => {
  if (!set.delete(key)) set.add(key);
};

/** Sorts items by score, the highest first. Each score is computed once. Items with equal scores stay in order. */
export const sortByScore = <Item>(items: readonly Item[], score: (item: Item) => number): Item[] =>
  items
    .map((item) => ({ item, score: score(item) }))
    .sort((a, b) => b.score - a.score)
    .map(({ item }) => item);
