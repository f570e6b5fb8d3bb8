import { t } from "@lingui/core/macro";
import { isAbortError } from "@/core/http/httpTransport";
import type { Id } from "@/core/wire/common";
import type { GuildRoleRecord } from "@/stores/guilds/GuildRoleRecord";
import { removeRole } from "@/stores/members/memberActions";
import { describeFormError, joinFormErrors } from "@/uikit/forms/describeFormError";
import { ToastStore } from "@/uikit/toasts/ToastStore";

/** Removes a member's role, and says why if that fails. */
export async function removeRoleWithToast({ id, guildId, name }: GuildRoleRecord, userId: Id): Promise<void> {
  try {
    await removeRole(guildId, userId, id);
  } catch (error) {
    if (isAbortError(error)) return;
    ToastStore.error(t`The role ${name} was not removed. ${{ reason: joinFormErrors(describeFormError(error)) }}`);
  }
}
