import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import type { GuildCountsProps } from "./GuildCounts";
import { GuildCounts } from "./GuildCounts";
import { GuildIcon } from "./GuildIcon";
import styles from "./GuildInviteHeader.module.css";
import { VerifiedBadge } from "./VerifiedBadge";

interface GuildInviteHeaderProps extends GuildCountsProps {
  guild: { id: Id; name: string; icon?: string | null };
  isVerified: boolean;
  /** A picture that isn't saved yet. */
  previewIconUrl?: string;
}

/** Heads an invite's page and dialog. */
export const GuildInviteHeader = observer(function GuildInviteHeader({
  guild,
  isVerified,
  previewIconUrl,
  ...counts
}: GuildInviteHeaderProps) {
  return (
    <header className={styles.header}>
      <GuildIcon guild={guild} size={72} previewUrl={previewIconUrl} />
      <p className={styles.lead}>{t`You've been invited to join`}</p>
      <h2 className={styles.name}>
        <bdi>{guild.name}</bdi>
        {isVerified && <VerifiedBadge size={20} />}
      </h2>
      <GuildCounts {...counts} />
    </header>
  );
});
