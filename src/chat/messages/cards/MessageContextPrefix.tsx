import { CaretRightIcon } from "@phosphor-icons/react/dist/csr/CaretRight";
import { observer } from "mobx-react-lite";
import { ChannelAvatar } from "@/avatars/ChannelAvatar";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { GuildIcon } from "@/avatars/GuildIcon";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { UserStore } from "@/stores/users/UserStore";
import styles from "./cards.module.css";

interface MessageContextPrefixProps {
  channel: ChannelRecord;
  /** Whether the community is also named. */
  showGuildMeta?: boolean;
  onClick: () => void;
}

/** Names the channel of the messages below it. */
export const MessageContextPrefix = observer(function MessageContextPrefix(props: MessageContextPrefixProps) {
  const { channel } = props;
  const guild = props.showGuildMeta ? GuildStore.getGuild(channel.guildId) : undefined;
  const hasPicture = channel.isGroupDM() || UserStore.getUser(channel.getRecipientId());
  return (
    <button type="button" className={styles.prefix} onClick={props.onClick}>
      {guild && (
        <>
          <GuildIcon guild={guild} size={16} />
          <bdi className={styles.guild}>{guild.name}</bdi>
          <CaretRightIcon size={12} weight="bold" />
        </>
      )}
      {hasPicture ? <ChannelAvatar channel={channel} size={20} /> : <ChannelIcon channel={channel} size={16} />}
      <bdi>{getChannelDisplayName(channel)}</bdi>
    </button>
  );
});
