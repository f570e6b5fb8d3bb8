import { createContext, type ReactNode, useCallback, useContext, useMemo, useState } from "react";
import { Permissions } from "@/core/api/Permissions";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { parseUrl } from "@/core/util/parseUrl";
import type { Id } from "@/core/wire/common";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import type { MarkdownNode } from "./parser/MarkdownNode";

/** What the user has uncovered in one message: spoilers with the same link open together. */
interface SpoilerReveal {
  isRevealed: (keys: readonly string[]) => boolean;
  reveal: (keys: readonly string[]) => void;
}

const SpoilerRevealContext = createContext<SpoilerReveal | null>(null);

/** Wraps one message, so that a covered link and its preview uncover each other. */
export function SpoilerRevealProvider({ children }: { children: ReactNode }) {
  const [revealed, setRevealed] = useState<ReadonlySet<string>>(new Set());
  const value = useMemo(
    () => ({
      isRevealed: (keys: readonly string[]) => keys.some((key) => revealed.has(key)),
      reveal: (keys: readonly string[]) =>
        setRevealed((known) => (keys.every((key) => known.has(key)) ? known : new Set([...known, ...keys]))),
    }),
    [revealed],
  );
  return <SpoilerRevealContext value={value}>{children}</SpoilerRevealContext>;
}

/** Two spellings of one address are one key; what is no address has none. */
export const toSpoilerKey = (url: string | undefined): string | null => parseUrl(url)?.href.replace(/\/$/, "") ?? null;

function getChildren(node: MarkdownNode): readonly MarkdownNode[] {
  if (node.type === "List") return node.items.flatMap(({ children }) => children);
  return "children" in node ? node.children : [];
}

export const collectLinkKeys = (nodes: readonly MarkdownNode[]): string[] =>
  nodes.flatMap((node) => (node.type === "Link" ? (toSpoilerKey(node.url) ?? []) : collectLinkKeys(getChildren(node))));

/** The covered parts of a text, as they were written. */
export const collectSpoilers = (nodes: readonly MarkdownNode[]): string[] =>
  nodes.flatMap((node) => (node.type === "Spoiler" ? node.source : collectSpoilers(getChildren(node))));

/** Whether the user's settings cover spoilers there. */
export function isCoveredIn(channelId: Id | undefined): boolean {
  const { renderSpoilers } = UserSettingsStore;
  if (renderSpoilers !== 2) return renderSpoilers !== 0;
  return !channelId || !PermissionStore.can(Permissions.MANAGE_MESSAGES, { channelId });
}

const NONE: readonly string[] = [];

/** The one rule for whether something is covered, for text, previews and files alike. Use it in an observer. */
export function useSpoilerReveal(isSpoiler: boolean, channelId: Id | undefined, keys = NONE) {
  const shared = useContext(SpoilerRevealContext);
  const [isRevealed, setIsRevealed] = useState(false);
  const autoRevealed = !isSpoiler || !isCoveredIn(channelId) || (shared?.isRevealed(keys) ?? false);
  const reveal = useCallback(() => {
    setIsRevealed(true);
    shared?.reveal(keys);
  }, [shared, keys]);
  return { hidden: !autoRevealed && !isRevealed, autoRevealed, reveal };
}
