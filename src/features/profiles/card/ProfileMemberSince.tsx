import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { GuildIcon } from "@/avatars/GuildIcon";
import { snowflakeToTimestamp } from "@/core/api/snowflake";
import { formatMediumDate } from "@/core/util/DateUtils";
import type { UserProfileRecord } from "@/stores/users/UserProfileRecord";
import { AppSymbol } from "@/uikit/indicators/AppSymbol";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./ProfileCard.module.css";

/** Shows when the account was created and, in a community profile, when the user joined the community. */
export const ProfileMemberSince = observer(function ProfileMemberSince({ profile }: { profile: UserProfileRecord }) {
  const { guild, guildMember } = profile;
  const created = formatMediumDate(snowflakeToTimestamp(profile.userId));
  return (
    <section>
      <h3 className={styles.label}>{guild && guildMember ? t`Member Since` : t`Nembra Member Since`}</h3>
      {guild && guildMember ? (
        <div className={styles.dates}>
          <Tooltip text="Nembra">
            <span role="img" aria-label={t`Nembra application icon`} className={styles.appIcon}>
              <AppSymbol size={11} />
            </span>
          </Tooltip>
          <span>{created}</span>
          <Tooltip text={guild.name}>
            <span role="img">
              <GuildIcon guild={guild} size={16} />
            </span>
          </Tooltip>
          <span>{formatMediumDate(guildMember.joinedAt)}</span>
        </div>
      ) : (
        created
      )}
    </section>
  );
});
