import { plural } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { classes } from "@/uikit/styles/classes";
import styles from "./GuildInviteHeader.module.css";

export interface GuildCountsProps {
  /** The number of online members. Undefined for groups. */
  presenceCount?: number;
  memberCount: number;
}

export const GuildCounts = observer(function GuildCounts({ presenceCount, memberCount }: GuildCountsProps) {
  return (
    <div className={styles.counts}>
      {presenceCount !== undefined && (
        <span className={classes(styles.count, styles.online)}>{plural(presenceCount, { other: "# Online" })}</span>
      )}
      <span className={styles.count}>{plural(memberCount, { one: "# Member", other: "# Members" })}</span>
    </div>
  );
});
