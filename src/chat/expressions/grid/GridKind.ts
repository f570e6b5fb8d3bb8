import type { ReactNode } from "react";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import type { ExpressionUsageStore } from "@/stores/expressions/ExpressionUsageStore";
import type { ExpressionUsability } from "@/stores/expressions/expressionUsability";

/** What differs between the emoji grid and the sticker grid. */
export interface GridKind<Item> {
  usage: Pick<
    ExpressionUsageStore<Item>,
    "track" | "isFavorite" | "toggleFavorite" | "isCategoryCollapsed" | "toggleCategory"
  >;
  columns: { desktop: number; phone: number };
  rowHeight: number;
  getUsability: (item: Item, channel: ChannelRecord | null) => ExpressionUsability;
  /** For the inspector, the search field's placeholder and screen readers. */
  getLabel: (item: Item) => string;
  getId: (item: Item) => string | undefined;
  renderImage: (item: Item) => ReactNode;
  renderBadges?: (item: Item, usability: ExpressionUsability) => ReactNode;
  getTexts: () => { list: string; placeholder: string; favorite: string; unfavorite: string; copyId: string };
}
