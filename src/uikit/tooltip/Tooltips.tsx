import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { createPortal } from "react-dom";
import { ErrorBoundary } from "../layout/ErrorBoundary";
import { Presence } from "../layout/Presence";
import { TooltipBubble } from "./TooltipBubble";
import { TooltipStore } from "./TooltipStore";

/** Draws the current tooltip. Mounted once. */
export const Tooltips = observer(function Tooltips() {
  const tooltip = TooltipStore.current;
  return createPortal(
    <Presence oneAfterAnother>
      {tooltip && (
        <ErrorBoundary key={tooltip.id} fallback={null}>
          {/* A landmark, because the tooltip is drawn outside of the page's landmarks. */}
          <section aria-label={t`Tooltips`}>
            <TooltipBubble {...tooltip} />
          </section>
        </ErrorBoundary>
      )}
    </Presence>,
    document.body,
  );
});
