import { t } from "@lingui/core/macro";
import { PhoneIncomingIcon } from "@phosphor-icons/react/dist/csr/PhoneIncoming";
import { observer } from "mobx-react-lite";
import { ChannelAvatar } from "@/avatars/ChannelAvatar";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { CallActions } from "../strip/CallActions";
import { describeCaller } from "./callNotifications";
import styles from "./IncomingCall.module.css";

export const IncomingCallContent = observer(function IncomingCallContent({ channel }: { channel: ChannelRecord }) {
  const name = getChannelDisplayName(channel);
  return (
    <div className={styles.content}>
      <p className={styles.label}>
        <PhoneIncomingIcon size={18} weight="fill" />
        {t`Incoming call`}
      </p>
      <ChannelAvatar channel={channel} size={80} withStatus={channel.isDM()} />
      <bdi className={styles.caller} title={name}>
        {name}
      </bdi>
      {channel.isGroupDM() && <p className={styles.label}>{describeCaller(channel.id)}</p>}
      <div className={styles.actions}>
        <CallActions channelId={channel.id} variant="incoming" fitContent={!MobileLayoutStore.enabled} />
      </div>
    </div>
  );
});
