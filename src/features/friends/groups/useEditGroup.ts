import { t } from "@lingui/core/macro";
import { useEffect } from "react";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { updateChannel } from "@/stores/channels/channelActions";
import { useForm } from "@/uikit/forms/useForm";
import { ToastStore } from "@/uikit/toasts/ToastStore";

const MAX_NAME_LENGTH = 100;

/** The form of a group's name and icon. Calls `close` after saving or if the group is gone. For observer components. */
export function useEditGroup(channelId: Id, close: () => void) {
  const channel = ChannelStore.getChannel(channelId);
  const form = useForm({
    initialValues: { name: channel?.name ?? "", icon: undefined as string | null | undefined },
    rules: { name: (name) => name.length > MAX_NAME_LENGTH && t`Group name must not exceed 100 characters` },
    async onSubmit({ name, icon }) {
      // Every name that is sent is announced in the group, even an unchanged one.
      const isRenamed = name !== undefined && name.trim() !== form.initial.name;
      await updateChannel(channelId, { icon, name: isRenamed ? name : undefined });
      ToastStore.success(t`Group updated`);
      close();
    },
  });
  useEffect(() => {
    if (!channel) close();
  });
  return { channel, form };
}
