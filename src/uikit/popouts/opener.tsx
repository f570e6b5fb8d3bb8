import { type Load, loadComponent, type PropsArgument } from "../util/loadComponent";
import { type PopoutOptions, PopoutStore } from "./PopoutStore";

let lastKey = 0;

/**
 * `popout(() => import("./features/profiles/ProfilePopout"), { position: "right-start" })` makes the function that opens
 * the component which this module exports, beside an element.
 */
export function popout<Props extends object>(load: Load<Props>, options: PopoutOptions = {}) {
  return async (target: Element, ...[props]: PropsArgument<Props>): Promise<void> => {
    const Component = await loadComponent(load);
    if (!Component || !target.isConnected) return;
    const parent = PopoutStore.popouts.findLast(({ key }) => target.closest(`[data-popout="${CSS.escape(key)}"]`));
    PopoutStore.open(
      { ...options, key: `popout${++lastKey}`, target, render: () => <Component {...(props as Props)} /> },
      parent?.key,
    );
  };
}
