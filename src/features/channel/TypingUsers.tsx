import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { TypingIndicator } from "@/avatars/TypingIndicator";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { AutocompleteStore } from "@/stores/drafts/AutocompleteStore";
import { getVisibleTypingUsers } from "@/stores/drafts/getVisibleTypingUsers";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import styles from "./TypingUsers.module.css";

/** Who is writing in the channel. */
export const TypingUsers = observer(function TypingUsers({ channel }: { channel: ChannelRecord }) {
  const users = getVisibleTypingUsers(channel.id);
  if (users.length === 0 || AutocompleteStore.openChannelId === channel.id) return null;
  const names = users
    .slice(0, 3)
    .map((user) => <b key={user.id}>{resolveDisplayName(user, channel.guildId, channel.id)}</b>);
  return (
    <div className={styles.typing}>
      <TypingIndicator size={28} />
      <span aria-live="polite" aria-atomic="true">
        {describeTyping(users.length, names)}
      </span>
    </div>
  );
});

function describeTyping(count: number, [a, b, c]: ReactNode[]): ReactNode {
  if (count === 1) return <Trans>{a} is typing...</Trans>;
  if (count === 2) {
    return (
      <Trans>
        {a} and {b} are typing...
      </Trans>
    );
  }
  if (count === 3) {
    return (
      <Trans>
        {a}, {b} and {c} are typing...
      </Trans>
    );
  }
  if (count === 4) return <Trans>Several people are typing...</Trans>;
  if (count < 10) return <Trans>A handful of keyboard warriors are assembling...</Trans>;
  if (count < 15) return <Trans>A symphony of clacking keys is underway...</Trans>;
  if (count < 20) return <Trans>It's a full-blown typing fiesta in here</Trans>;
  return <Trans>Whoa, it's a typing apocalypse</Trans>;
}
