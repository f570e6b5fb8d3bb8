import { t } from "@lingui/core/macro";
import { CopyIcon } from "@phosphor-icons/react/dist/csr/Copy";
import { GlobeIcon } from "@phosphor-icons/react/dist/csr/Globe";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import { BlockMenuItem } from "./items/BlockMenuItem";
import { CopyIdMenuItem } from "./items/CopyIdMenuItem";
import { RelationshipMenuItem } from "./items/RelationshipMenuItem";
import { ReportUserMenuItem } from "./items/ReportUserMenuItem";
import { MemberModerationMenuGroups } from "./member/MemberModerationMenuGroups";
import { StartCallMenuItem } from "./voice/StartCallMenuItem";

interface ProfileMenuProps {
  user: UserRecord;
  guildId?: Id | null;
  /** Set if the user has a community profile. */
  view?: { isGlobal: boolean; toggle: () => void };
}

/** The menu that the three-dots button of a full profile opens. */
export const ProfileMenu = observer(function ProfileMenu({ user, guildId, view }: ProfileMenuProps) {
  const isSheet = useIsMenuSheet();
  return (
    <>
      <MenuGroup>
        {view && (
          <MenuItem icon={<GlobeIcon weight="fill" />} onClick={view.toggle}>
            {view.isGlobal ? t`View Community Profile` : t`View Global Profile`}
          </MenuItem>
        )}
      </MenuGroup>
      {RelationshipStore.isFriend(user.id) && (
        <MenuGroup>
          <StartCallMenuItem user={user} />
          <StartCallMenuItem user={user} isVideo />
        </MenuGroup>
      )}
      <MenuGroup>
        <MenuItem icon={<CopyIcon weight="fill" />} onClick={() => void copyToClipboard(user.tag, true)}>
          {t`Copy NembraTag`}
        </MenuItem>
        <CopyIdMenuItem kind="user" id={user.id} />
      </MenuGroup>
      <MenuGroup>{RelationshipStore.isFriend(user.id) && <RelationshipMenuItem user={user} danger />}</MenuGroup>
      {isSheet && <MemberModerationMenuGroups user={user} guildId={guildId} />}
      <MenuGroup>
        <ReportUserMenuItem user={user} guildId={guildId} />
        <BlockMenuItem user={user} confirmsUnblock />
      </MenuGroup>
    </>
  );
});
