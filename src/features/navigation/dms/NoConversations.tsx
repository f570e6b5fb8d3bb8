import { t } from "@lingui/core/macro";
import { UsersThreeIcon } from "@phosphor-icons/react/dist/csr/UsersThree";
import { observer } from "mobx-react-lite";
import { openCreateDMSheet } from "@/open/channels";
import { openAddFriendSheet } from "@/open/people";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";

/** Shown if there are no conversations. Offers to add a friend or, if the user has friends, to create a DM. */
export const NoConversations = observer(function NoConversations() {
  const hasFriends = RelationshipStore.friends.length > 0;
  return (
    <StatusSlate
      Icon={UsersThreeIcon}
      title={t`It's quiet in here`}
      description={!hasFriends && t`Add a friend by their NembraTag, and it won't be for long.`}
      actions={[
        hasFriends
          ? { text: t`Create DM`, onClick: () => void openCreateDMSheet({}) }
          : { text: t`Add Friend`, onClick: () => void openAddFriendSheet({}) },
      ]}
    />
  );
});
