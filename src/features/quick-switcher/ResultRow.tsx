import { observer } from "mobx-react-lite";
import type { ComponentProps } from "react";
import { openChannelMenu } from "@/open/channels";
import { openGuildMenu } from "@/open/guilds";
import { openUserMenu } from "@/open/people";
import { describeUnread } from "@/stores/readStates/describeUnread";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { MentionBadge } from "@/uikit/indicators/MentionBadge";
import { Spinner } from "@/uikit/indicators/Spinner";
import { classes } from "@/uikit/styles/classes";
import {
  getQuickSwitcherResultChannelId,
  getQuickSwitcherResultKey,
  type QuickSwitcherRow,
} from "./QuickSwitcherResult";
import { QuickSwitcherStore } from "./QuickSwitcherStore";
import { ResultIcon } from "./ResultIcon";
import styles from "./Results.module.css";
import { selectQuickSwitcherResult } from "./selectQuickSwitcherResult";

interface ResultRowProps extends ComponentProps<"button"> {
  result: QuickSwitcherRow;
  isSelected?: boolean;
  isHovered?: boolean;
}

/** A result of the quick switcher. Its unread marks are hidden while it is selected or hovered. */
export const ResultRow = observer(function ResultRow({ result, isSelected, isHovered, ...rest }: ResultRowProps) {
  const channelId = getQuickSwitcherResultChannelId(result);
  const mentionCount = channelId ? ReadStateStore.getMentionCount(channelId) : 0;
  const hasUnread = channelId !== null && ReadStateStore.hasUnread(channelId);
  const isActive = isSelected || isHovered;
  const { pendingResult } = QuickSwitcherStore;
  const isPending = pendingResult && getQuickSwitcherResultKey(pendingResult) === getQuickSwitcherResultKey(result);

  return (
    <button
      type="button"
      {...rest}
      aria-description={describeUnread(mentionCount, hasUnread)}
      className={classes(
        styles.row,
        isHovered && styles.hovered,
        isSelected && styles.selected,
        hasUnread && !isActive && styles.unread,
      )}
      onClick={() => void selectQuickSwitcherResult(result)}
      onContextMenu={(event) => {
        event.preventDefault();
        if (result.type === "user") void openUserMenu(event, { user: result.user });
        else if (result.type === "guild") void openGuildMenu(event, { guildId: result.guild.id });
        else if ("channel" in result) void openChannelMenu(event, { channelId: result.channel.id });
      }}
    >
      <span className={styles.icon} aria-hidden="true">
        <ResultIcon result={result} />
      </span>
      <span className={styles.text}>
        <span dir="auto" className={styles.title}>
          {result.title}
        </span>{" "}
        {result.subtitle && (
          <span dir="auto" className={styles.subtitle}>
            {result.subtitle}
          </span>
        )}
      </span>
      <span className={styles.mark} aria-hidden="true">
        {isPending ? <Spinner size="small" /> : !isActive && <MentionBadge mentionCount={mentionCount} size="small" />}
      </span>
    </button>
  );
});
