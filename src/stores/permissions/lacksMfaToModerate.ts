import { MFA_REQUIRED_PERMISSIONS } from "@/core/api/Permissions";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { UserStore } from "@/stores/users/UserStore";
import { computePermissions } from "./computePermissions";

/** Whether the user's roles let them moderate, but the second factor that the community requires is missing. */
export function lacksMfaToModerate(guild: GuildRecord): boolean {
  const user = UserStore.currentUser;
  return (
    guild.mfaLevel === 1 &&
    user?.mfaEnabled === false &&
    (computePermissions(user.id, guild, { checkMfa: false }) & MFA_REQUIRED_PERMISSIONS) !== 0n
  );
}
