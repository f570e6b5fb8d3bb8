/*
 * Shows one community as a card with a single action that depends on membership. Members get a
 * button that opens the community, and others get one that accepts its vanity invite. The join
 * button shows progress while the attempt runs, and is disabled if the community has no code.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { GuildIcon } from "@/avatars/GuildIcon";
import { GuildCounts } from "@/avatars/invites/GuildCounts";
import { getGuildBannerUrl, getGuildSplashUrl } from "@/core/api/imageUrls";
import type { DiscoveryGuild } from "@/core/wire/invites";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { tryAcceptInvite } from "@/stores/invites/acceptInviteAndTransition";
import { Button } from "@/uikit/buttons/Button";
import styles from "./DiscoveryPage.module.css";

export const DiscoveryCard = observer(function DiscoveryCard({ guild }: { guild: DiscoveryGuild }) {
  const [isJoining, setIsJoining] = useState(false);
  // Joining needs an invite code, so a community without one can be seen here but not joined.
  const code = guild.vanity_url_code;
  // The splash stands in only when there is no banner URL. With neither, the banner area stays
  // empty but keeps its place in the card.
  const banner = getGuildBannerUrl(guild) ?? getGuildSplashUrl(guild);

  async function join() {
    setIsJoining(true);
    // The button is already disabled without a code; the check also narrows the type to a string.
    if (code) await tryAcceptInvite(code);
    setIsJoining(false);
  }

  return (
    <li className={styles.card}>
      <div className={styles.banner}>{banner && <img src={banner} alt="" loading="lazy" draggable={false} />}</div>
      <div className={styles.about}>
        <GuildIcon guild={guild} size={48} className={styles.icon} />
        <h3>
          <bdi>{guild.name}</bdi>
        </h3>
        <GuildCounts presenceCount={guild.presence_count} memberCount={guild.member_count} />
        {guild.is_member ? (
          <Button small fitContainer variant="secondary" onClick={() => transitionTo(Routes.guildChannel(guild.id))}>
            {t`Open`}
          </Button>
        ) : (
          <Button small fitContainer disabled={!code} submitting={isJoining} onClick={() => void join()}>
            {code ? t`Join` : t`Invite Unavailable`}
          </Button>
        )}
      </div>
    </li>
  );
});
