import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { ScheduledMessagesContent } from "@/chat/composer/scheduling/ScheduledMessagesContent";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";

export const ScheduledBottomSheet = observer(function ScheduledBottomSheet(sheet: {
  isOpen: boolean;
  onClose: () => void;
}) {
  return (
    <BottomSheet {...sheet} snapPoints={[0, 1]} title={t`Scheduled`} disablePadding>
      <ScheduledMessagesContent onNavigate={sheet.onClose} />
    </BottomSheet>
  );
});
