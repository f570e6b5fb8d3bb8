import { type ContextMenuConfig, type ContextMenuEntry, ContextMenuStore } from "./ContextMenuStore";

/** A native or React mouse or keyboard event. */
export interface OpeningEvent {
  clientX?: number;
  clientY?: number;
  currentTarget: EventTarget | null;
  target: EventTarget | null;
  preventDefault: () => void;
  stopPropagation: () => void;
}

type Render = ContextMenuEntry["render"];

const BESIDE_POINTER = 2;
const BELOW_ANCHOR = 4;

/** Returns a copy of the event that keeps `currentTarget`, which the event itself loses once it has been handled. */
export function retainEvent(event: OpeningEvent, currentTarget = event.currentTarget): OpeningEvent {
  const { clientX, clientY, target } = event;
  return { clientX, clientY, currentTarget, target, preventDefault() {}, stopPropagation() {} };
}

/** Returns the menu's anchor: the element that handles the event, or the button around it if that is an SVG. */
function findAnchor({ currentTarget, target }: OpeningEvent): Element | null {
  const element = currentTarget instanceof Element ? currentTarget : target;
  if (element instanceof HTMLElement || !(element instanceof Element)) return element as HTMLElement | null;
  return element.closest('button, a, [role="button"], [data-contextmenu-anchor="true"]');
}

/** Opens a menu at the pointer, or over the middle of its anchor if a key was pressed. */
export function openContextMenu(event: OpeningEvent, render: Render, config?: ContextMenuConfig): void {
  event.preventDefault();
  event.stopPropagation();
  const target = findAnchor(event);
  const box = target?.getBoundingClientRect();
  const isByPointer = Boolean(event.clientX || event.clientY);
  const x = isByPointer ? event.clientX! : box ? box.left + box.width / 2 : 0;
  const y = isByPointer ? event.clientY! : box ? box.top + box.height / 2 : 0;
  ContextMenuStore.open({ ...config, x: x + BESIDE_POINTER, y: y + BESIDE_POINTER, target, render });
}

/** Opens a menu below the element that was pressed. */
export function openContextMenuBelow(event: OpeningEvent, render: Render, config?: ContextMenuConfig): void {
  const target = findAnchor(event);
  if (!target) {
    openContextMenu(event, render, config);
    return;
  }
  event.preventDefault();
  event.stopPropagation();
  const { left, right, bottom } = target.getBoundingClientRect();
  const x = document.dir === "rtl" ? left : right;
  ContextMenuStore.open({ align: "top-right", ...config, x, y: bottom + BELOW_ANCHOR, target, render });
}
