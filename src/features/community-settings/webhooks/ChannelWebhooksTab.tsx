import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { ChannelType } from "@/core/api/constants";
import { Permissions } from "@/core/api/Permissions";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { ChannelWebhookList } from "./ChannelWebhookList";
import styles from "./Webhooks.module.css";

export const ChannelWebhooksTab = observer(function ChannelWebhooksTab({ channelId }: { channelId: Id }) {
  const channel = ChannelStore.getChannel(channelId);
  return (
    <div className={styles.page}>
      <p className={styles.description}>{t`Manage incoming webhooks that can post messages into this channel.`}</p>
      {!channel?.guildId || channel.type !== ChannelType.GUILD_TEXT ? (
        <WarningAlert>{t`This channel does not support webhooks.`}</WarningAlert>
      ) : PermissionStore.can(Permissions.MANAGE_WEBHOOKS, channel) ? (
        <ChannelWebhookList guildId={channel.guildId} channelId={channelId} />
      ) : (
        <WarningAlert>{t`You need the Manage Webhooks permission to view and edit webhooks for this channel.`}</WarningAlert>
      )}
    </div>
  );
});
