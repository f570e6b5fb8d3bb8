import { Modals } from "@/uikit/modals/Modals";
import { Toasts } from "@/uikit/toasts/Toasts";

/** What lies above every page. */
export function AppOverlays() {
  return (
    <>
      <Modals />
      <Toasts />
    </>
  );
}
