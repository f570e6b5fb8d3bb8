import { t } from "@lingui/core/macro";
import { SealCheckIcon } from "@phosphor-icons/react/dist/csr/SealCheck";
import { observer } from "mobx-react-lite";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./invites/GuildInviteHeader.module.css";

export const VerifiedBadge = observer(function VerifiedBadge({ size = 16 }: { size?: number }) {
  return (
    <Tooltip text={t`Verified Community`}>
      <SealCheckIcon
        size={size}
        weight="fill"
        role="img"
        aria-label={t`Verified Community`}
        className={styles.verified}
      />
    </Tooltip>
  );
});
