import { t } from "@lingui/core/macro";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { toggleInvites } from "@/stores/guilds/guildActions";
import { openConfirm } from "@/uikit/modals/dialogs";

/** Asks for confirmation, then pauses the community's invites, or resumes them if they are paused. */
export function confirmToggleInvites({ id, features }: GuildRecord): void {
  const isPaused = features.has("INVITES_DISABLED");
  const action = isPaused ? t`Resume Invites` : t`Pause Invites`;
  void openConfirm({
    title: action,
    description: isPaused
      ? t`People will be able to join this community through invite links again.`
      : t`Nobody new can join through invite links until you resume them. Existing members are not affected.`,
    primaryText: action,
    primaryVariant: isPaused ? "primary" : "danger-primary",
    onPrimary: () => toggleInvites(id, !isPaused),
  });
}
