import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { RobotIcon } from "@phosphor-icons/react/dist/csr/Robot";
import { observer } from "mobx-react-lite";
import { Permissions } from "@/core/api/Permissions";
import { getLocale } from "@/core/i18n/i18n";
import type { Webhook } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { useWebhookChanges } from "./useWebhookChanges";
import { WebhookListItem } from "./WebhookListItem";
import styles from "./Webhooks.module.css";

function getChannelName({ channel_id }: Webhook): string {
  const channel = ChannelStore.getChannel(channel_id);
  return channel ? getChannelDisplayName(channel) : "";
}

function sortWebhooks(webhooks: readonly Webhook[]): Webhook[] {
  const { compare } = new Intl.Collator(getLocale(), { numeric: true, sensitivity: "base" });
  return webhooks.toSorted((a, b) => compare(getChannelName(a), getChannelName(b)) || compare(a.name, b.name));
}

export const GuildWebhooksTab = observer(function GuildWebhooksTab({ guildId }: { guildId: Id }) {
  const drafts = useWebhookChanges(guildId);
  const rows = sortWebhooks(drafts.list.items).map((webhook) => (
    <WebhookListItem key={webhook.id} webhook={webhook} drafts={drafts} channelName={getChannelName(webhook)} />
  ));
  return (
    <div className={styles.page}>
      <p className={styles.description}>{t`View and manage every webhook configured across your community.`}</p>
      {PermissionStore.can(Permissions.MANAGE_WEBHOOKS, { guildId }) ? (
        <>
          <p className={styles.description}>
            <Trans>
              To create a webhook, open the channel's settings and use the <strong>Webhooks</strong> tab. You can still
              edit and organize all existing webhooks here.
            </Trans>
          </p>
          <FetchedListView
            list={drafts.list}
            errorTitle={t`Failed to load webhooks`}
            errorDescription={t`There was an error loading the webhooks. Please try again.`}
            empty={
              <StatusSlate
                Icon={RobotIcon}
                title={t`No webhooks`}
                description={t`This community doesn't have any webhooks yet. Go to a channel's settings and use the Webhooks tab to create one.`}
              />
            }
          >
            {() => <ul>{rows}</ul>}
          </FetchedListView>
        </>
      ) : (
        <WarningAlert>{t`You need the Manage Webhooks permission to view and edit webhooks for this community.`}</WarningAlert>
      )}
    </div>
  );
});
