import { Plural, Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { GuildIcon } from "@/avatars/GuildIcon";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { fetchProfile } from "@/stores/users/profileActions";
import { UserProfileStore } from "@/stores/users/UserProfileStore";
import type { UserRecord } from "@/stores/users/UserRecord";
import styles from "./ChannelWelcomeSection.module.css";
import { FriendshipButtons } from "./FriendshipButtons";

const SHOWN = 3;

/** The beginning of a conversation between two: who the other one is, and what connects them. */
export const DMWelcomeSection = observer(function DMWelcomeSection({ user }: { user: UserRecord }) {
  const { id, username, discriminator } = user;
  // Without a profile there is less to tell, which is all that a failure changes.
  useEffect(() => void fetchProfile(id).catch(() => {}), [id]);
  const mutualGuilds = UserProfileStore.getProfile(id)?.mutualGuilds ?? [];
  const known = mutualGuilds.flatMap(({ id }) => GuildStore.getGuild(id) ?? []);

  return (
    <div className={styles.welcome}>
      <PresenceAvatar user={user} size={80} />
      <h2 className={styles.heading}>
        {username}
        <span className={styles.discriminator}>#{discriminator}</span>
      </h2>
      <p className={styles.description}>
        <Trans>
          This is the beginning of your direct message history with <b>{username}</b>.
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
