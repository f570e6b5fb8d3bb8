import { ContextMenus } from "@/uikit/menus/ContextMenus";
import { Modals } from "@/uikit/modals/Modals";
import { Popouts } from "@/uikit/popouts/Popouts";
import { Toasts } from "@/uikit/toasts/Toasts";
import { Tooltips } from "@/uikit/tooltip/Tooltips";

/** The hosts of all overlays. */
export function AppOverlays() {
  return (
    <>
      <Modals />
      <Popouts />
      <ContextMenus />
      <Toasts />
      <Tooltips />
    </>
  );
}
