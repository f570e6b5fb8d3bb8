import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { setGroupNickname } from "@/stores/channels/privateChannelActions";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { setFriendNickname } from "@/stores/relationships/relationshipActions";
import type { UserRecord } from "@/stores/users/UserRecord";
import { useForm } from "@/uikit/forms/useForm";
import { TextField } from "@/uikit/inputs/TextField";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";

const MAX_NICKNAME_LENGTH = 32;

/** Changes the user's own nickname for a friend or, with `group`, a member's nickname in that group. */
export const NicknameModal = observer(function NicknameModal({
  user,
  group,
}: {
  user: UserRecord;
  group?: ChannelRecord;
}) {
  const close = useCloseModal();
  const saved = group ? group.nicks[user.id] : RelationshipStore.getRelationship(user.id)?.nickname;
  const form = useForm({
    initialValues: { nickname: saved ?? "" },
    async onSubmit(changes) {
      // If the user left the nickname as it was, nothing is saved: it may have been changed elsewhere since.
      if (changes.nickname === undefined) return close();
      const nickname = changes.nickname.trim() || null;
      await (group ? setGroupNickname(group.id, user.id, nickname) : setFriendNickname(user.id, nickname));
      close();
    },
  });
  return (
    <FormModal title={group ? t`Change Group Nickname` : t`Change Friend Nickname`} form={form} submitText={t`Save`}>
      <TextField
        {...form.field("nickname")}
        autoFocus
        autoComplete="off"
        label={t`Nickname`}
        placeholder={user.displayName}
        maxLength={MAX_NICKNAME_LENGTH}
        footer={
          group
            ? t`Everyone in the group sees it. Leave it empty to remove it.`
            : t`Only you see it. Leave it empty to remove it.`
        }
      />
    </FormModal>
  );
});
