import { t } from "@lingui/core/macro";
import { useEffect, useMemo } from "react";
import type { Id } from "@/core/wire/common";
import { WebhookStore } from "@/stores/webhooks/WebhookStore";
import { useUnsavedChanges } from "@/uikit/settings/useUnsavedChanges";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { WebhookDrafts } from "./WebhookDrafts";

/** Returns the webhooks of a settings tab, kept up to date. The save bar shows while there are unsaved edits. */
export function useWebhookChanges(guildId: Id, channelId?: Id): WebhookDrafts {
  const drafts = useMemo(() => new WebhookDrafts(guildId, channelId), [guildId, channelId]);
  useEffect(() => WebhookStore.follow(drafts.list, drafts.channelId ?? drafts.guildId), [drafts]);
  useUnsavedChanges({
    hasChanges: drafts.pending.length > 0,
    isSubmitting: drafts.isSaving,
    onReset: () => drafts.discard(),
    async onSave() {
      if (await drafts.save()) ToastStore.success(t`Webhooks updated`);
      else ToastStore.error(t`Failed to update webhooks`);
    },
  });
  return drafts;
}
