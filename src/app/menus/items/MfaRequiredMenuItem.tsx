import { t } from "@lingui/core/macro";
import { ShieldWarningIcon } from "@phosphor-icons/react/dist/csr/ShieldWarning";
import { observer } from "mobx-react-lite";
import { openMfaSettings } from "@/open/settings";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { lacksMfaToModerate } from "@/stores/permissions/lacksMfaToModerate";
import { MenuItem } from "@/uikit/menus/MenuItem";

/** Tells a moderator without two-factor authentication why other entries are missing. */
export const MfaRequiredMenuItem = observer(function MfaRequiredMenuItem({ guild }: { guild: GuildRecord }) {
  if (!lacksMfaToModerate(guild)) return null;
  return (
    <MenuItem icon={<ShieldWarningIcon weight="fill" />} onClick={openMfaSettings}>
      {t`Turn on two-factor authentication to moderate here.`}
    </MenuItem>
  );
});
