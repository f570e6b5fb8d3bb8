import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Button } from "@/uikit/buttons/Button";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { FriendSelector } from "./FriendSelector";
import styles from "./groups.module.css";
import { useCreateDM } from "./useCreateDM";

export const CreateDMBottomSheet = observer(function CreateDMBottomSheet(sheet: {
  isOpen: boolean;
  onClose: () => void;
}) {
  const { selector, countText, buttonText, isCreating, handleCreate } = useCreateDM();
  return (
    <BottomSheet {...sheet} snapPoints={[0, 1]} title={t`Select Friends`} disablePadding>
      <p className={styles.sheetCount}>{countText}</p>
      <FriendSelector {...selector} />
      <footer className={styles.sheetFooter}>
        <Button variant="secondary" onClick={sheet.onClose}>{t`Cancel`}</Button>
        <Button fitContainer submitting={isCreating} onClick={() => void handleCreate()}>
          {buttonText}
        </Button>
      </footer>
    </BottomSheet>
  );
});
