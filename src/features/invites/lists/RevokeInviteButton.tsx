import { t } from "@lingui/core/macro";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import type { Invite } from "@/core/wire/invites";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./InviteList.module.css";
import { confirmRevokeInvite } from "./inviteLists";

export const RevokeInviteButton = observer(function RevokeInviteButton({ invite }: { invite: Invite }) {
  return (
    <Tooltip text={t`Revoke`}>
      <button
        type="button"
        aria-label={t`Revoke invite`}
        className={classes(styles.button, styles.revoke)}
        onClick={() => confirmRevokeInvite(invite)}
      >
        <XIcon size={16} weight="bold" />
      </button>
    </Tooltip>
  );
});
