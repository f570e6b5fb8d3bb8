import { observer } from "mobx-react-lite";
import { createPortal } from "react-dom";
import { Presence } from "../layout/Presence";
import { TooltipBubble } from "./TooltipBubble";
import { TooltipStore } from "./TooltipStore";

/** Where the current tooltip is drawn. Stands once on the page. */
export const Tooltips = observer(function Tooltips() {
  const tooltip = TooltipStore.current;
  return createPortal(
    <Presence oneAfterAnother>{tooltip && <TooltipBubble key={tooltip.id} {...tooltip} />}</Presence>,
    document.body,
  );
});
