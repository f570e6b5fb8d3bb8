/*
 * Shows one ban as a member row and opens the ban menu from it, handing on the ban and the revoke
 * callback unchanged.
 */
import { observer } from "mobx-react-lite";
import { Avatar } from "@/avatars/Avatar";
import { ME } from "@/core/api/constants";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { UserRecord } from "@/stores/users/UserRecord";
import { menu } from "@/uikit/menus/opener";
import { SettingsMemberRow } from "../members/SettingsMemberRow";
import type { BanProps } from "./confirmRevokeBan";

const openBanMenu = menu(() => import("./BanContextMenu"));

export const BanRow = observer(function BanRow({ ban, onRevoke }: BanProps) {
  // Built from the user data inside the ban, with no lookup in UserStore.
  const user = new UserRecord(ban.user);
  return (
    <SettingsMemberRow
      avatar={<Avatar user={user} size={40} />}
      name={resolveDisplayName(user, ME)}
      tag={user.tag}
      onMenu={(event) => openBanMenu(event, { ban, onRevoke })}
    />
  );
});
