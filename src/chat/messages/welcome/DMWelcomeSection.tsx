import { Plural, Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { GuildIcon } from "@/avatars/GuildIcon";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import { ME } from "@/core/api/constants";
import { openUserProfile } from "@/open/people";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { prefetchProfile } from "@/stores/users/profileActions";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import type { UserProfileRecord } from "@/stores/users/UserProfileRecord";
import { UserProfileStore } from "@/stores/users/UserProfileStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import { onDemand } from "@/uikit/util/onDemand";
import styles from "./ChannelWelcomeSection.module.css";
import { FriendshipButtons } from "./FriendshipButtons";

const UserProfileBadges = onDemand(() => import("@/avatars/UserProfileBadges"));

const SHOWN = 3;

/** Shown above the first message of a DM: the other user, mutual communities, and buttons for the friendship. */
export const DMWelcomeSection = observer(function DMWelcomeSection({ user }: { user: UserRecord }) {
  const { id, username, discriminator } = user;
  // Kept here, because the store drops a profile after a minute. Only badges and mutual communities need it.
  const [lastProfile, setLastProfile] = useState<UserProfileRecord>();
  const stored = UserProfileStore.getProfile(id);
  if (stored && stored !== lastProfile) setLastProfile(stored);
  useEffect(() => prefetchProfile(id), [id]);
  const profile = lastProfile?.userId === id ? lastProfile : undefined;
  const mutualGuilds = profile?.mutualGuilds ?? [];
  const known = mutualGuilds.flatMap(({ id }) => GuildStore.getGuild(id) ?? []);

  return (
    <div className={styles.welcome}>
      <button type="button" data-user-id={id} className={styles.avatarButton} onClick={() => openUserProfile(id)}>
        <PresenceAvatar user={user} size={80} />
      </button>
      <div className={styles.names}>
        <h2 className={styles.heading}>
          <button type="button" data-user-id={id} onClick={() => openUserProfile(id)}>
            {username}
            <span className={styles.discriminator}>#{discriminator}</span>
          </button>
        </h2>
        {profile && <UserProfileBadges user={user} profile={profile} />}
      </div>
      <p className={styles.description}>
        <Trans>
          This is the beginning of your direct message history with <b>{resolveDisplayName(user, ME)}</b>.
        </Trans>
      </p>
      <div className={styles.actions}>
        {mutualGuilds.length > 0 && (
          <>
            {known.slice(0, SHOWN).map((guild) => (
              <GuildIcon key={guild.id} guild={guild} size={32} />
            ))}
            <span>
              <Plural value={mutualGuilds.length} one="# mutual community" other="# mutual communities" />
            </span>
          </>
        )}
        {!user.bot && <FriendshipButtons user={user} />}
      </div>
    </div>
  );
});
