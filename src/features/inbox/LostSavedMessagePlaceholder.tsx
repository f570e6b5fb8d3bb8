import { t } from "@lingui/core/macro";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import { Button } from "@/uikit/buttons/Button";
import styles from "./inbox.module.css";

export const LostSavedMessagePlaceholder = observer(function LostSavedMessagePlaceholder(props: {
  onRemove: () => void;
}) {
  return (
    <div className={styles.lost}>
      <WarningCircleIcon size={20} weight="fill" aria-hidden="true" />
      <span>{t`This message is no longer available. Remove?`}</span>
      <Button compact fitContent variant="secondary" onClick={props.onRemove}>{t`Remove`}</Button>
    </div>
  );
});
