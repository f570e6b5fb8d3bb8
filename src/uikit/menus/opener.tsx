import { type Load, loadComponent, type PropsArgument } from "../util/loadComponent";
import { type OpeningEvent, openContextMenu } from "./openContextMenu";

/**
 * `menu(() => import("./features/channel/ChannelContextMenu"))` makes the function that opens the items which this
 * module exports, for an event. Hand it `openContextMenuBelow` for menus that drop from under a button.
 */
export function menu<Props extends object>(load: Load<Props>, open = openContextMenu) {
  return async (event: OpeningEvent, ...[props]: PropsArgument<Props>): Promise<void> => {
    event.preventDefault();
    event.stopPropagation();
    // The event forgets its target as soon as it has been handled.
    const { clientX, clientY, currentTarget, target } = event;
    const Items = await loadComponent(load);
    if (!Items) return;
    const opening = { clientX, clientY, currentTarget, target, preventDefault() {}, stopPropagation() {} };
    open(opening, () => <Items {...(props as Props)} />);
  };
}
