import { i18n } from "@lingui/core";
import { observer } from "mobx-react-lite";
import { StatusIcon } from "@/avatars/StatusIcon";
import { StatusType } from "@/core/api/constants";
import { getStatusLabel } from "@/core/api/getStatusLabel";
import { SELECTABLE_STATUSES } from "@/core/settings/StatusExpiryService";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";
import { chooseStatus } from "./chooseStatus";
import { MenuLabel } from "./MenuLabel";
import { STATUS_DURATIONS, STATUS_HINTS } from "./statusDurations";

/** The online statuses as menu items. An item sets its status without a time limit, the item's submenu with one. */
export const StatusMenu = observer(function StatusMenu() {
  return SELECTABLE_STATUSES.map((status) => {
    const label = (
      <MenuLabel icon={<StatusIcon status={status} size={14} />} hint={STATUS_HINTS[status]?.()}>
        {getStatusLabel(i18n, status)}
      </MenuLabel>
    );
    if (status === StatusType.ONLINE) {
      return (
        <MenuItem key={status} onClick={() => void chooseStatus(status)}>
          {label}
        </MenuItem>
      );
    }
    return (
      <MenuItemSubmenu
        key={status}
        label={label}
        onTriggerSelect={() => void chooseStatus(status)}
        render={() =>
          STATUS_DURATIONS.map(({ ms, menuLabel }) => (
            <MenuItem key={ms} onClick={() => void chooseStatus(status, ms)}>
              {menuLabel()}
            </MenuItem>
          ))
        }
      />
    );
  });
});
