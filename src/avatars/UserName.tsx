import { observer } from "mobx-react-lite";
import { toTextColor } from "@/core/util/ColorUtils";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { KeyboardModeStore } from "@/uikit/focus/KeyboardModeStore";
import { classes } from "@/uikit/styles/classes";
import styles from "./UserName.module.css";
import type { ShownUser } from "./UserProfilePopoutTrigger";
import { UserProfilePopoutTrigger } from "./UserProfilePopoutTrigger";

interface UserNameProps extends ShownUser {
  prefix?: string;
  className?: string;
}

/** A user's name in this guild or channel, in the colour of their role. It opens their profile and menu. */
export const UserName = observer(function UserName({ prefix, className, ...shown }: UserNameProps) {
  const { user, guildId, channelId, isWebhook } = shown;
  const member = isWebhook ? undefined : GuildMemberStore.getMember(guildId, user.id);
  return (
    <UserProfilePopoutTrigger {...shown}>
      <span
        className={classes(styles.name, className)}
        style={{ color: toTextColor(member?.getColorString()) }}
        tabIndex={KeyboardModeStore.keyboardModeEnabled ? 0 : -1}
      >
        {prefix}
        {isWebhook ? user.displayName : resolveDisplayName(user, guildId, channelId)}
      </span>
    </UserProfilePopoutTrigger>
  );
});
