import { reaction } from "mobx";
import { useEffect, useMemo } from "react";
import { compareSnowflakes } from "@/core/api/snowflake";
import { FetchedList } from "@/core/http/FetchedList";
import { getNameOrder } from "@/core/i18n/nameOrder";
import { rankMatches } from "@/core/util/search";
import type { Id } from "@/core/wire/common";
import type { Emoji, Sticker } from "@/core/wire/expressions";

export interface ExpressionSource<Item> {
  /** Fetches the list, with the user who uploaded each item. */
  fetch: (guildId: Id, signal: AbortSignal) => Promise<Item[]>;
  /** Returns the list as the gateway last sent it, possibly without uploaders. */
  getLive: (guildId: Id) => readonly Item[];
}

/** Returns a community's emoji or stickers, and those that match the query. Without a query, the newest come first. */
export function useGuildExpressions<Item extends Emoji | Sticker>(
  source: ExpressionSource<Item>,
  guildId: Id,
  query: string,
) {
  const list = useMemo(() => new FetchedList<Item>(({ signal }) => source.fetch(guildId, signal)), [source, guildId]);
  useEffect(
    () =>
      reaction(
        () => source.getLive(guildId),
        (live) =>
          list.update((known) => {
            const uploaders = new Map(known.map(({ id, user }) => [id, user]));
            return live.map((item) => ({ ...item, user: item.user ?? uploaders.get(item.id) }));
          }),
      ),
    [source, guildId, list],
  );
  const { items } = list;
  const compare = getNameOrder();
  const found = useMemo(
    () =>
      query
        ? rankMatches(items, query, ({ name }) => ({ names: [name] }), {
            compare: (a, b) => compare(a.name, b.name),
          })
        : items.toSorted((a, b) => compareSnowflakes(b.id, a.id)),
    [items, query, compare],
  );
  return { list, found };
}
