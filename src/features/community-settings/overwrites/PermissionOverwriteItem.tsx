import { UsersIcon } from "@phosphor-icons/react/dist/csr/Users";
import { observer } from "mobx-react-lite";
import type { ComponentProps } from "react";
import { Avatar } from "@/avatars/Avatar";
import type { Overwrite } from "@/core/wire/channels";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { UserStore } from "@/stores/users/UserStore";
import { RoleDot } from "../permissions/RoleDot";
import { SubjectRow } from "../permissions/SubjectRow";
import { getOverwriteName } from "./getOverwriteName";
import { MEMBER_OVERWRITE, ROLE_OVERWRITE } from "./overwriteState";

interface PermissionOverwriteItemProps extends ComponentProps<"button"> {
  guild: GuildRecord;
  overwrite: Pick<Overwrite, "id" | "type">;
  isSelected?: boolean;
  hasCaret?: boolean;
}

export const PermissionOverwriteItem = observer(function PermissionOverwriteItem({
  guild,
  overwrite,
  ...rest
}: PermissionOverwriteItemProps) {
  const { id, type } = overwrite;
  const user = type === MEMBER_OVERWRITE ? UserStore.getUser(id) : undefined;
  const mark =
    type === ROLE_OVERWRITE && id !== guild.id ? (
      <RoleDot color={guild.getRole(id)?.color ?? 0} />
    ) : user ? (
      <Avatar user={user} guildId={guild.id} size={16} />
    ) : (
      <UsersIcon size={16} weight="fill" />
    );
  return <SubjectRow {...rest} mark={mark} name={getOverwriteName(guild, overwrite)} />;
});
