import { createOverlayLoader, type Load, type PropsArgument } from "../util/loading";
import { type PopoutOptions, PopoutStore } from "./PopoutStore";

interface OpenerOptions extends PopoutOptions {
  /** For `PopoutStore.isOpen` and `close`. By default, the popouts of each opener have their own key. */
  key?: string;
}

let lastKey = 0;

/**
 * `popout(() => import("./ProfilePopout"), { position: "right-start" })` returns a function that opens the module's
 * component beside an element, or closes it if it is already open there.
 */
export function popout<Props extends object>(load: Load<Props>, defaults: OpenerOptions = {}) {
  const open = createOverlayLoader(load);
  const prefix = `popout${++lastKey}`;

  return async (target: Element, ...[props, overrides]: PropsArgument<Props, OpenerOptions>): Promise<void> => {
    const parent = PopoutStore.popouts.findLast(({ key }) => target.closest(`[data-popout="${CSS.escape(key)}"]`));
    // With the parent in the key, a popout can open another popout of the same kind.
    const { key = `${prefix}${parent?.key ?? ""}`, ...options } = { ...defaults, ...overrides };
    if (PopoutStore.popouts.some((other) => other.key === key && other.target === target)) {
      PopoutStore.requestClose(key);
      return;
    }
    await open([target, props], (Component) => {
      if (!target.isConnected) return;
      PopoutStore.open({ ...options, key, target, render: () => <Component {...(props as Props)} /> }, parent?.key);
    });
  };
}
