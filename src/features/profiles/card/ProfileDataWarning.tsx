import { t } from "@lingui/core/macro";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./ProfileCard.module.css";

export const ProfileDataWarning = observer(function ProfileDataWarning() {
  const text = t`We failed to retrieve the full information about this user at this time.`;
  return (
    <Tooltip text={text} maxWidth="xl">
      <span role="img" aria-label={text} className={styles.warning}>
        <WarningCircleIcon size={18} weight="fill" />
      </span>
    </Tooltip>
  );
});
