import { observer } from "mobx-react-lite";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { InOverlayRootContext } from "@/uikit/sheets/InOverlayRootContext";
import { QuickSwitcherBottomSheet } from "./QuickSwitcherBottomSheet";
import { QuickSwitcherModal } from "./QuickSwitcherModal";

/** The quick switcher: a dialog in wide windows, a sheet on phones. */
export const QuickSwitcher = observer(function QuickSwitcher() {
  if (!MobileLayoutStore.enabled) return <QuickSwitcherModal />;
  return (
    <InOverlayRootContext value={true}>
      <QuickSwitcherBottomSheet />
    </InOverlayRootContext>
  );
});
