import { observer } from "mobx-react-lite";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { SheetEntryContext } from "@/uikit/sheets/SheetContext";
import { QuickSwitcherBottomSheet } from "./QuickSwitcherBottomSheet";
import { QuickSwitcherModal } from "./QuickSwitcherModal";

/** One entry among the modals, in the form that suits the window. */
export const QuickSwitcher = observer(function QuickSwitcher() {
  if (!MobileLayoutStore.enabled) return <QuickSwitcherModal />;
  return (
    <SheetEntryContext value={true}>
      <QuickSwitcherBottomSheet />
    </SheetEntryContext>
  );
});
