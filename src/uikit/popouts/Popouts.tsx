import { observer } from "mobx-react-lite";
import { createPortal } from "react-dom";
import { OverlayErrorBoundary } from "../layers/OverlayErrorBoundary";
import { overlayRoot } from "../layers/overlayRoot";
import { Presence } from "../layout/Presence";
import { deferred } from "../util/deferred";
import { PopoutStore } from "./PopoutStore";

const PopoutPanel = deferred(() => import("./PopoutPanel"), { throwsOnFailure: true });

/** Draws the open popouts. Mounted once. */
export const Popouts = observer(function Popouts() {
  return createPortal(
    <Presence covers>
      {PopoutStore.popouts.map((popout, index) => (
        <OverlayErrorBoundary key={popout.opening} onClose={() => PopoutStore.close(popout.key)}>
          <PopoutPanel popout={popout} isNested={index > 0} />
        </OverlayErrorBoundary>
      ))}
    </Presence>,
    overlayRoot,
  );
});
