import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { toTextColor } from "@/core/util/ColorUtils";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import type { UserRecord } from "@/stores/users/UserRecord";

interface TypingTextProps {
  /** At least one. */
  users: readonly UserRecord[];
  channel: ChannelRecord;
}

/** Who is typing, as a sentence. */
export const TypingText = observer(function TypingText({ users, channel: { id, guildId } }: TypingTextProps) {
  const count = users.length;
  const [a, b, c] = users.slice(0, 3).map((user) => (
    <b key={user.id} style={{ color: toTextColor(GuildMemberStore.getMember(guildId, user.id)?.getColorString()) }}>
      {resolveDisplayName(user, guildId, id)}
    </b>
  ));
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
});
