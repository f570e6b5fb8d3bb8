import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Id } from "@/core/wire/common";
import { createChannelInvite, getInviteLink } from "@/stores/invites/inviteActions";
import { Button } from "@/uikit/buttons/Button";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { TextField } from "@/uikit/inputs/TextField";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";

const A_DAY = 86_400;

export const GroupInviteLink = observer(function GroupInviteLink({ channelId }: { channelId: Id }) {
  const [link, setLink] = useState("");
  const [isCreating, setIsCreating] = useState(false);

  async function create() {
    setIsCreating(true);
    try {
      const { code } = await createChannelInvite(channelId, { max_age: A_DAY });
      setLink(getInviteLink(code));
    } catch (error) {
      toastFailure(error, t`Failed to generate invite link`);
    } finally {
      setIsCreating(false);
    }
  }

  async function copy() {
    if (await copyToClipboard(link, true)) ToastStore.success(t`Copied to clipboard`);
    else ToastStore.error(t`Failed to copy invite link`);
  }

  return (
    <TextField
      label={t`or send an invite to a friend:`}
      placeholder={t`Generate invite link`}
      footer={t`Your invite expires in 24 hours`}
      value={link}
      rightElement={
        <Button compact variant="secondary" submitting={isCreating} onClick={link ? copy : create}>
          {link ? t`Copy` : t`Create`}
        </Button>
      }
    />
  );
});
