import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { VoiceStats } from "./VoiceStats";

export const VoiceStatsSheet = observer(function VoiceStatsSheet(props: { isOpen: boolean; onClose: () => void }) {
  return (
    <BottomSheet {...props} title={t`Connection Stats`} snapPoints={[0, 0.3, 0.65, 0.9, 1]} initialSnap={2}>
      <VoiceStats />
    </BottomSheet>
  );
});
