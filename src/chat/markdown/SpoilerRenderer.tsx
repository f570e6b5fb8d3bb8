import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { type KeyboardEvent, type ReactNode, useMemo } from "react";
import type { Id } from "@/core/wire/common";
import { classes } from "@/uikit/styles/classes";
import type { SpoilerNode } from "./parser/MarkdownNode";
import styles from "./SpoilerRenderer.module.css";
import { collectLinkKeys, useSpoilerReveal } from "./SpoilerReveal";

interface SpoilerRendererProps {
  node: SpoilerNode;
  channelId?: Id;
  /** The spoiler can't be pressed, so it stays covered. */
  isInert?: boolean;
  children: ReactNode;
}

/** Text that is covered until the user reveals it. */
export const SpoilerRenderer = observer(function SpoilerRenderer({
  node,
  channelId,
  isInert,
  children,
}: SpoilerRendererProps) {
  const keys = useMemo(() => [...new Set(collectLinkKeys(node.children))], [node]);
  const { hidden, reveal } = useSpoilerReveal(true, channelId, keys);
  const className = classes(styles.spoiler, node.isBlock && !isInert && styles.block);
  if (!hidden) return <span className={classes(className, styles.revealed)}>{children}</span>;

  const covered = <span inert>{children}</span>;
  if (isInert)
    return (
      <span role="img" aria-label={t`Spoiler`} className={classes(className, styles.hidden)}>
        {covered}
      </span>
    );

  function handleKeyDown(event: KeyboardEvent) {
    if (event.key !== "Enter" && event.key !== " ") return;
    event.preventDefault();
    reveal();
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: a button can't be broken into lines
    <span
      role="button"
      tabIndex={0}
      aria-label={t`Click to reveal spoiler`}
      className={classes(className, styles.hidden)}
      onClick={(event) => {
        event.stopPropagation();
        reveal();
      }}
      onKeyDown={handleKeyDown}
    >
      {covered}
    </span>
  );
});
