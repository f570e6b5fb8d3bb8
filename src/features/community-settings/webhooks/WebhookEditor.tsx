import { t } from "@lingui/core/macro";
import { CopyIcon } from "@phosphor-icons/react/dist/csr/Copy";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { BaseAvatar } from "@/avatars/BaseAvatar";
import { Permissions } from "@/core/api/Permissions";
import { fileToDataUrl } from "@/core/util/fileToDataUrl";
import type { Webhook } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { getWebhookUrl } from "@/stores/webhooks/webhookActions";
import { Button } from "@/uikit/buttons/Button";
import { TextField } from "@/uikit/inputs/TextField";
import { openConfirm } from "@/uikit/modals/dialogs";
import { Select } from "@/uikit/select/Select";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import { openFilePicker } from "@/uikit/util/openFilePicker";
import type { WebhookDrafts } from "./WebhookDrafts";
import styles from "./Webhooks.module.css";

const MAX_AVATAR_BYTES = 10 * 1024 * 1024;
const MAX_NAME_LENGTH = 80;

interface WebhookEditorProps {
  webhook: Webhook;
  drafts: WebhookDrafts;
  avatarUrl: string | null;
}

export const WebhookEditor = observer(function WebhookEditor({ webhook, drafts, avatarUrl }: WebhookEditorProps) {
  const [isReading, setIsReading] = useState(false);
  const { id, name, avatar, channel_id } = { ...webhook, ...drafts.getEdit(webhook.id) };
  const url = getWebhookUrl(webhook);
  const channels = ChannelStore.getListedChannels(webhook.guild_id)
    .filter((channel) => channel.id === channel_id || PermissionStore.can(Permissions.MANAGE_WEBHOOKS, channel))
    .filter((channel) => channel.isGuildText())
    .map((channel) => ({ value: channel.id, label: getChannelDisplayName(channel) }));

  async function chooseAvatar() {
    const [file] = await openFilePicker({ accept: "image/*" });
    if (!file) return;
    if (file.size > MAX_AVATAR_BYTES) {
      ToastStore.error(t`Avatar file is too large. Please choose a file smaller than 10MB.`);
      return;
    }
    setIsReading(true);
    try {
      const dataUrl = await fileToDataUrl(file);
      // Rejects if the file isn't an image.
      await Object.assign(new Image(), { src: dataUrl }).decode();
      drafts.edit(id, { avatar: dataUrl });
    } catch {
      ToastStore.error(t`That image is invalid. Please try another one.`);
    }
    setIsReading(false);
  }

  const confirmRemove = () =>
    void openConfirm({
      title: t`Delete Webhook`,
      description: t`Whatever posts to this webhook's URL will stop working. This action cannot be undone.`,
      primaryText: t`Delete Webhook`,
      onPrimary: () => drafts.delete(id),
    });

  return (
    <div className={styles.editor}>
      <div className={styles.picture}>
        <span className={styles.label}>{t`Avatar`}</span>
        <BaseAvatar aria-hidden userId={id} name={name} avatarUrl={avatarUrl} size={80} />
        <Button
          small
          variant="secondary"
          submitting={isReading}
          onClick={() => void chooseAvatar()}
        >{t`Upload Image`}</Button>
        {avatar && (
          <Button small variant="secondary" onClick={() => drafts.edit(id, { avatar: null })}>{t`Remove`}</Button>
        )}
      </div>
      <div className={styles.fields}>
        <TextField
          label={t`Name`}
          placeholder={t`Webhook name`}
          maxLength={MAX_NAME_LENGTH}
          value={name}
          onChange={(event) => drafts.edit(id, { name: event.target.value })}
        />
        {channels.length > 0 && (
          <Select
            label={t`Channel`}
            options={channels}
            value={channel_id}
            onChange={(value: Id) => drafts.edit(id, { channel_id: value })}
          />
        )}
        <TextField
          readOnly
          dir="ltr"
          label={t`Webhook URL`}
          style={{ fontFamily: "var(--font-mono)" }}
          value={url}
          onFocus={(event) => event.target.select()}
        />
        <div className={styles.actions}>
          <Button
            small
            variant="secondary"
            leftIcon={<CopyIcon size={16} weight="fill" />}
            onClick={() => void copyToClipboard(url)}
          >{t`Copy Webhook URL`}</Button>
          <Button
            small
            variant="danger-secondary"
            leftIcon={<TrashIcon size={16} weight="fill" />}
            onClick={confirmRemove}
          >{t`Delete Webhook`}</Button>
        </div>
      </div>
    </div>
  );
});
