import { t } from "@lingui/core/macro";
import { RobotIcon } from "@phosphor-icons/react/dist/csr/Robot";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Id } from "@/core/wire/common";
import { Button } from "@/uikit/buttons/Button";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { isSecondHalf } from "@/uikit/layers/isSecondHalf";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { toastOutcome } from "../moderation/moderation";
import { createWebhookName } from "./createWebhookName";
import { useWebhookChanges } from "./useWebhookChanges";
import { WebhookListItem } from "./WebhookListItem";

export const ChannelWebhookList = observer(function ChannelWebhookList({
  guildId,
  channelId,
}: {
  guildId: Id;
  channelId: Id;
}) {
  const drafts = useWebhookChanges(guildId, channelId);
  const [isCreating, setIsCreating] = useState(false);
  const { status, items } = drafts.list;

  async function create() {
    if (isCreating) return;
    setIsCreating(true);
    await toastOutcome(drafts.create(channelId, createWebhookName()), t`Webhook created`, t`Failed to create webhook`);
    setIsCreating(false);
  }

  return (
    <>
      <div>
        <Button
          small
          disabled={status === "pending" && items.length === 0}
          submitting={isCreating}
          onClick={(event) => isSecondHalf(event) || void create()}
        >{t`Create Webhook`}</Button>
      </div>
      <FetchedListView
        list={drafts.list}
        errorTitle={t`Failed to load webhooks`}
        errorDescription={t`There was an error loading the webhooks for this channel. Please try again.`}
        retryText={t`Try Again`}
        empty={
          <StatusSlate
            Icon={RobotIcon}
            title={t`No webhooks`}
            description={t`There are no webhooks configured for this channel. Create a webhook to allow external applications to post messages.`}
            actions={[{ text: t`Create Webhook`, onClick: () => void create() }]}
          />
        }
      >
        {(webhooks) => (
          <ul>
            {webhooks.map((webhook) => (
              <WebhookListItem key={webhook.id} webhook={webhook} drafts={drafts} />
            ))}
          </ul>
        )}
      </FetchedListView>
    </>
  );
});
