import { t } from "@lingui/core/macro";
import { ClockIcon } from "@phosphor-icons/react/dist/csr/Clock";
import { observer } from "mobx-react-lite";
import type { ModerationProps } from "@/features/community-settings/moderation/moderation";
import { openRemoveTimeoutModal, openTimeoutMemberModal, openTimeoutMemberSheet } from "@/open/moderation";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuItem } from "@/uikit/menus/MenuItem";

export const TimeoutMemberMenuItem = observer(function TimeoutMemberMenuItem(target: ModerationProps) {
  const isSheet = useIsMenuSheet();
  const icon = <ClockIcon weight="fill" />;
  if (GuildMemberStore.isUserTimedOut(target.guildId, target.targetUser.id))
    return <MenuItem icon={icon} onClick={() => void openRemoveTimeoutModal(target)}>{t`Remove Timeout`}</MenuItem>;
  return (
    <MenuItem
      danger
      icon={icon}
      // On phones, the timeout sheet takes the place of this menu's sheet.
      closeOnSelect={!isSheet}
      onClick={(event) => void (isSheet ? openTimeoutMemberSheet(event, target) : openTimeoutMemberModal(target))}
    >
      {t({ message: "Timeout", comment: "a verb: forbid a member to write for a time" })}
    </MenuItem>
  );
});
