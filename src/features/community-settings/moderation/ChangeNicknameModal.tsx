import { t } from "@lingui/core/macro";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { updateMember, updateOwnMemberProfile } from "@/stores/members/memberActions";
import { UserStore } from "@/stores/users/UserStore";
import { useForm } from "@/uikit/forms/useForm";
import { TextField } from "@/uikit/inputs/TextField";
import { NavRowButton } from "@/uikit/layout/NavRowButton";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import type { ModerationProps } from "./moderation";

const MAX_NICKNAME_LENGTH = 32;

export const ChangeNicknameModal = observer(function ChangeNicknameModal({ guildId, targetUser }: ModerationProps) {
  const close = useCloseModal();
  const input = useRef<HTMLInputElement>(null);
  const form = useForm({
    initialValues: { nick: GuildMemberStore.getMember(guildId, targetUser.id)?.nick ?? "" },
    rules: { nick: (nick) => nick.length > MAX_NICKNAME_LENGTH && t`Nickname must not exceed 32 characters` },
    async onSubmit({ nick }) {
      // If the user left the nickname as it was, nothing is saved: it may have been changed elsewhere since.
      if (nick === undefined) return close();
      const update = { nick: nick.trim() || null };
      if (targetUser.id === UserStore.currentUserId) await updateOwnMemberProfile(guildId, update);
      else await updateMember(guildId, targetUser.id, update);
      ToastStore.success(t`Nickname updated`);
      close();
    },
  });

  function clear() {
    form.setValue("nick", "");
    input.current?.focus();
  }

  return (
    <FormModal
      title={t`Change Nickname`}
      formLabel={t`Change nickname form`}
      form={form}
      submitText={t`Save`}
      cancelText={false}
    >
      <TextField
        ref={input}
        autoFocus
        label={t`Nickname`}
        placeholder={targetUser.displayName}
        maxLength={MAX_NICKNAME_LENGTH}
        rightElement={
          form.values.nick && (
            <NavRowButton aria-label={t`Clear nickname`} onClick={clear}>
              <XIcon size={16} weight="bold" />
            </NavRowButton>
          )
        }
        {...form.field("nick")}
      />
    </FormModal>
  );
});
