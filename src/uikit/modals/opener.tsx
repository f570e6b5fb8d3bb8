import { createOverlayLoader, type Load, type PropsArgument } from "../util/loading";
import { ModalStore } from "./ModalStore";

interface OpenerOptions<Props> {
  /** Only one modal with the same key can be open: opening it again changes its props. */
  key?: string | ((props: Props) => string);
  /** Stays drawn under the modals above it, as the settings do, and is not opened twice. Needs a key. */
  isBackground?: boolean;
}

/**
 * `modal(() => import("./features/profiles/ProfileModal"))` returns a function that opens the module's only export as a
 * modal. The module is fetched when the modal first opens.
 */
export function modal<Props extends object>(load: Load<Props>, { key, isBackground }: OpenerOptions<Props> = {}) {
  const open = createOverlayLoader(load);
  return (...[props = {} as Props]: PropsArgument<Props>): Promise<void> =>
    open(props, (Component) => {
      ModalStore.push(<Component {...props} />, { key: typeof key === "function" ? key(props) : key, isBackground });
    });
}
