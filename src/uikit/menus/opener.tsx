import { createOverlayLoader, type Load, type PropsArgument } from "../util/loading";
import type { ContextMenuConfig } from "./ContextMenuStore";
import { LazyContextMenu } from "./LazyContextMenu";
import { type OpeningEvent, openContextMenu, retainEvent } from "./openContextMenu";

/**
 * `menu(() => import("./ChannelMenu"))` returns a function that opens the module's items for an event: as a context
 * menu on desktop, as a sheet on phones. Pass `openContextMenuBelow` for menus that drop from a button.
 */
export function menu<Props extends object>(load: Load<Props>, show = openContextMenu) {
  const loader = createOverlayLoader(load);

  function open(event: OpeningEvent, ...[props, config]: PropsArgument<Props, ContextMenuConfig>) {
    event.preventDefault();
    event.stopPropagation();
    LazyContextMenu.preload();
    const opening = retainEvent(event);
    return loader.open([opening, props], (Items) => show(opening, () => <Items {...(props as Props)} />, config));
  }

  return Object.assign(open, { preload: loader.preload });
}
