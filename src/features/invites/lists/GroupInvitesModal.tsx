import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { GroupInvites } from "./GroupInvites";
import { InviteList } from "./InviteList";

export const GroupInvitesModal = observer(function GroupInvitesModal({ channelId }: { channelId: Id }) {
  return (
    <ModalRoot size="large">
      <ModalHeader title={t`Group Invites`} />
      <ModalContent>
        <GroupInvites channelId={channelId}>{(invites) => <InviteList invites={invites} />}</GroupInvites>
      </ModalContent>
    </ModalRoot>
  );
});
