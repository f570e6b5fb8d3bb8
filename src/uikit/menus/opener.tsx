import { createOverlayLoader, type Load, type PropsArgument } from "../util/loading";
import type { ContextMenuConfig } from "./ContextMenuStore";
import { type OpeningEvent, openContextMenu, retainEvent } from "./openContextMenu";

/**
 * `menu(() => import("./ChannelMenu"))` returns a function that opens the module's items for an event: as a context
 * menu on desktop, as a sheet on phones. Pass `openContextMenuBelow` for menus that drop from a button.
 */
export function menu<Props extends object>(load: Load<Props>, show = openContextMenu) {
  const open = createOverlayLoader(load);

  return (event: OpeningEvent, ...[props, config]: PropsArgument<Props, ContextMenuConfig>) => {
    event.preventDefault();
    event.stopPropagation();
    const opening = retainEvent(event);
    return open([opening, props], (Items) => show(opening, () => <Items {...(props as Props)} />, config));
  };
}
