import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { InOverlayRootContext } from "@/uikit/sheets/InOverlayRootContext";
import { ExpressionPickerFrame, type ExpressionPickerFrameProps } from "./ExpressionPickerFrame";

const SNAP_POINTS = [0, 1];

export const ExpressionPickerSheet = observer(function ExpressionPickerSheet(props: ExpressionPickerFrameProps) {
  return (
    <InOverlayRootContext value={true}>
      <BottomSheet
        isOpen
        onClose={props.onClose}
        aria-label={props.host.onStickerSelect ? t`Expression picker` : t`Emoji Picker`}
        snapPoints={SNAP_POINTS}
        initialSnap={1}
        disableDefaultHeader
        disablePadding
      >
        <ExpressionPickerFrame {...props} />
      </BottomSheet>
    </InOverlayRootContext>
  );
});
