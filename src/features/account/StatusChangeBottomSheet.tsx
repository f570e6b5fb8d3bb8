import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { CustomStatusDisplay } from "@/avatars/CustomStatusDisplay";
import { openCustomStatusSheet } from "@/open/status";
import { UserStore } from "@/stores/users/UserStore";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import styles from "./StatusChangeBottomSheet.module.css";
import { StatusChoices } from "./StatusChoices";

interface StatusChangeBottomSheetProps {
  isOpen: boolean;
  onClose: () => void;
}

/** The phone's sheet for the user's online status and custom status. */
export const StatusChangeBottomSheet = observer(function StatusChangeBottomSheet({
  isOpen,
  onClose,
}: StatusChangeBottomSheetProps) {
  return (
    <BottomSheet isOpen={isOpen} onClose={onClose} snapPoints={[0, 0.75, 1]} initialSnap={2} title={t`Set Status`}>
      <div className={styles.words}>
        <CustomStatusDisplay
          userId={UserStore.currentUserId ?? undefined}
          maxLines={2}
          onEdit={() => void openCustomStatusSheet({})}
        />
      </div>
      <h3 className={styles.label}>
        <Trans>Online Status</Trans>
      </h3>
      <StatusChoices onChosen={onClose} />
    </BottomSheet>
  );
});
