import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { Button } from "@/uikit/buttons/Button";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import styles from "./CustomStatusBottomSheet.module.css";
import { CustomStatusFields } from "./CustomStatusFields";
import { useCustomStatusEditor } from "./useCustomStatusEditor";

interface CustomStatusBottomSheetProps {
  isOpen: boolean;
  onClose: () => void;
}

/** The phone's sheet for setting the custom status. */
export const CustomStatusBottomSheet = observer(function CustomStatusBottomSheet({
  isOpen,
  onClose,
}: CustomStatusBottomSheetProps) {
  const editor = useCustomStatusEditor({ clearAfter: null, onSaved: onClose });
  return (
    <BottomSheet isOpen={isOpen} onClose={onClose} snapPoints={[0, 1]} title={t`Set Custom Status`}>
      <form
        className={styles.form}
        onSubmit={(event) => {
          event.preventDefault();
          void editor.save();
        }}
      >
        <CustomStatusFields editor={editor} />
        <Button type="submit" fitContainer submitting={editor.isSaving}>
          <Trans>Save</Trans>
        </Button>
      </form>
    </BottomSheet>
  );
});
