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
 * picker are closed. An expression that is gone keeps its entry and is never matched again.
 */
export class ExpressionUsageStore<Expression> {
  readonly usage = observable.map<string, Usage>([], { deep: false });
  readonly favorites = observable.set<string>();
  readonly collapsedCategories = observable.set<string>();

  constructor(
    name: string,
    /** What the uses and the favorites are called in storage. */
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

  /** Frecency: the use count, with uses within a week weighing up to twice as much. */
  getFrecencyScore(expression: Expression): number {
    const usage = this.usage.get(this.keyOf(expression));
    return usage ? usage.count * (1 + Math.max(0, 1 - (Date.now() - usage.lastUsed) / WEEK)) : 0;
  }

  /** Sorted by frecency, highest first. */
  getFrecent<Item extends Expression>(expressions: readonly Item[], limit = this.frecentLimit): Item[] {
    return sortByScore(this.filterByKey(expressions, this.usage.keys()), (expression) =>
      this.getFrecencyScore(expression),
    ).slice(0, limit);
  }

  /** Those that were ever picked, best first, then the others in their order. */
  sortByFrecency<Item extends Expression>(expressions: readonly Item[]): Item[] {
    const used = new Set(this.getFrecent(expressions, Number.POSITIVE_INFINITY));
    return used.size === 0 ? [...expressions] : [...used, ...expressions.filter((expression) => !used.has(expression))];
  }

  getFavorites<Item extends Expression>(expressions: readonly Item[]): Item[] {
    return this.filterByKey(expressions, this.favorites);
  }

  /** Copies the keys first: asking an observable for each of ten thousand emoji would create as many atoms. */
  private filterByKey<Item extends Expression>(expressions: readonly Item[], keys: Iterable<string>): Item[] {
    const wanted = new Set(keys);
    return wanted.size === 0 ? [] : expressions.filter((expression) => wanted.has(this.keyOf(expression)));
  }
}

const toggle = (set: Set<string>, key: string): void => {
  if (!set.delete(key)) set.add(key);
};

/** The highest first. Each score is computed once; equal ones stay in order. */
export const sortByScore = <Item>(items: readonly Item[], score: (item: Item) => number): Item[] =>
  items
    .map((item) => ({ item, score: score(item) }))
    .sort((a, b) => b.score - a.score)
    .map(({ item }) => item);
