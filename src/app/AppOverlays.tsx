import { Modals } from "@/uikit/modals/Modals";
import { Toasts } from "@/uikit/toasts/Toasts";
import { Tooltips } from "@/uikit/tooltip/Tooltips";

/** What lies above every page. */
export function AppOverlays() {
  return (
    <>
      <Modals />
      <Toasts />
      <Tooltips />
    </>
  );
}
