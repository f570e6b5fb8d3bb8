import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Invite } from "@/core/wire/invites";
import { Checkbox } from "@/uikit/inputs/Checkbox";
import { classes } from "@/uikit/styles/classes";
import styles from "./InviteList.module.css";
import { InviteListItem } from "./InviteListItem";

export const InviteList = observer(function InviteList({
  invites,
  showChannel = false,
}: {
  invites: readonly Invite[];
  showChannel?: boolean;
}) {
  const [showCreatedDate, setShowCreatedDate] = useState(false);

  return (
    <div className={classes(styles.list, showChannel && styles.withChannel)}>
      <Checkbox size="small" checked={showCreatedDate} onChange={setShowCreatedDate}>
        {t`Show creation date instead of expiration date`}
      </Checkbox>
      <div aria-hidden className={styles.header}>
        <span>{t`Inviter`}</span>
        {showChannel && <span>{t`Channel`}</span>}
        <span>{t({ message: "Code", context: "invite" })}</span>
        <span>{t`Uses`}</span>
        <span>{showCreatedDate ? t`Created` : t`Expires`}</span>
      </div>
      <ul>
        {invites.map((invite) => (
          <InviteListItem
            key={invite.code}
            invite={invite}
            showChannel={showChannel}
            showCreatedDate={showCreatedDate}
          />
        ))}
      </ul>
    </div>
  );
});
