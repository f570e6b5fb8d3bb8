import { plural } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { classes } from "@/uikit/styles/classes";
import styles from "./GuildInviteHeader.module.css";

export interface GuildCountsProps {
  presenceCount: number;
  memberCount: number;
}

export const GuildCounts = observer(function GuildCounts({ presenceCount, memberCount }: GuildCountsProps) {
  return (
    <div className={styles.counts}>
      <span className={classes(styles.count, styles.online)}>{plural(presenceCount, { other: "# Online" })}</span>
      <span className={styles.count}>{plural(memberCount, { one: "# Member", other: "# Members" })}</span>
    </div>
  );
});
