import { createContext, type ReactNode, useCallback, useContext, useMemo, useState } from "react";
import { Permissions } from "@/core/api/Permissions";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { parseUrl } from "@/core/util/parseUrl";
import type { Id } from "@/core/wire/common";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import type { MarkdownNode } from "./parser/MarkdownNode";

/** What the user has revealed in one message. Spoilers with the same link are revealed together. */
interface SpoilerReveal {
  isRevealed: (keys: readonly string[]) => boolean;
  reveal: (keys: readonly string[]) => void;
}

const SpoilerRevealContext = createContext<SpoilerReveal | null>(null);

/** Wraps one message, so that revealing a link also reveals its preview, and the other way round. */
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

/** Returns the same key for different spellings of a URL, and null if the text isn't a URL. */
export const toLinkKey = (url: string | undefined): string | null => parseUrl(url)?.href.replace(/\/$/, "") ?? null;

function getChildren(node: MarkdownNode): readonly MarkdownNode[] {
  if (node.type === "List") return node.items.flatMap(({ children }) => children);
  return "children" in node ? node.children : [];
}

export const collectLinkKeys = (nodes: readonly MarkdownNode[]): string[] =>
  nodes.flatMap((node) => (node.type === "Link" ? (toLinkKey(node.url) ?? []) : collectLinkKeys(getChildren(node))));

/** Returns the source of all spoilers in a text. */
export const collectSpoilers = (nodes: readonly MarkdownNode[]): string[] =>
  nodes.flatMap((node) => (node.type === "Spoiler" ? node.source : collectSpoilers(getChildren(node))));

/** Returns whether the user's setting covers spoilers in a channel: always, never, or unless they moderate it. */
export function areSpoilersCovered(channelId: Id | undefined): boolean {
  const { renderSpoilers } = UserSettingsStore;
  if (renderSpoilers !== 2) return renderSpoilers !== 0;
  return !channelId || !PermissionStore.can(Permissions.MANAGE_MESSAGES, { channelId });
}

const NONE: readonly string[] = [];

/** Decides whether a spoiler is covered. Texts, previews and files must all use it. Call it in an observer. */
export function useSpoilerReveal(isSpoiler: boolean, channelId: Id | undefined, keys = NONE) {
  const shared = useContext(SpoilerRevealContext);
  const [isRevealed, setIsRevealed] = useState(false);
  const autoRevealed = !isSpoiler || !areSpoilersCovered(channelId) || (shared?.isRevealed(keys) ?? false);
  const reveal = useCallback(() => {
    setIsRevealed(true);
    shared?.reveal(keys);
  }, [shared, keys]);
  return { hidden: !autoRevealed && !isRevealed, autoRevealed, reveal };
}
