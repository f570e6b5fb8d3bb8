import { t } from "@lingui/core/macro";
import type { Overwrite } from "@/core/wire/channels";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { getNameWithTag } from "@/stores/users/getNameWithTag";
import { UserStore } from "@/stores/users/UserStore";
import { ROLE_OVERWRITE } from "./overwriteState";

export function getOverwriteName(guild: GuildRecord, { id, type }: Pick<Overwrite, "id" | "type">): string {
  if (id === guild.id) return "@everyone";
  if (type === ROLE_OVERWRITE) return guild.getRole(id)?.name ?? t`Unknown Role`;
  const user = UserStore.getUser(id);
  return user ? getNameWithTag(user, guild.id) : t`Unknown Member`;
}
