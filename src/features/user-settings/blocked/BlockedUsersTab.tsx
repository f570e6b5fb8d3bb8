import { t } from "@lingui/core/macro";
import { ProhibitIcon } from "@phosphor-icons/react/dist/csr/Prohibit";
import { observer } from "mobx-react-lite";
import { RelationshipType } from "@/core/api/constants";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { BlockedUserRow } from "./BlockedUserRow";

export const BlockedUsersTab = observer(function BlockedUsersTab() {
  const blocked = RelationshipStore.getRelationships().filter(({ type }) => type === RelationshipType.BLOCKED);
  if (blocked.length === 0)
    return (
      <StatusSlate
        fullHeight
        Icon={ProhibitIcon}
        title={t`No Blocked Users`}
        description={t`You haven't blocked anyone yet.`}
      />
    );
  return (
    <SettingsSection
      id="blocked-users"
      title={t`Blocked Users`}
      description={t`Blocked users can't send you friend requests or message you directly.`}
    >
      <ul aria-label={t`Blocked Users`}>
        {blocked.map(({ id }) => (
          <BlockedUserRow key={id} userId={id} />
        ))}
      </ul>
    </SettingsSection>
  );
});
