import { createOverlayLoader, type Load, type PropsArgument } from "../util/loading";
import { ModalStore } from "./ModalStore";

interface OpenerOptions<Props> {
  /** A modal exists once under its key: opening it again changes its props. */
  key?: string | ((props: Props) => string);
  /** Stays drawn under the modals above it, as the settings do, and is not opened twice. Needs a key. */
  isBackground?: boolean;
}

interface ModalOpener<Props> {
  (...props: PropsArgument<Props>): Promise<void>;
  /** Fetches the code ahead, on hover or focus. */
  preload: () => void;
  isLoaded: () => boolean;
}

/**
 * `modal(() => import("./features/profiles/ProfileModal"))` makes the function that opens the one component which this
 * module exports. Its code is fetched when it first opens.
 */
export function modal<Props extends object>(
  load: Load<Props>,
  { key, isBackground }: OpenerOptions<Props> = {},
): ModalOpener<Props> {
  const loader = createOverlayLoader(load);
  const open = (...[props = {} as Props]: PropsArgument<Props>) =>
    loader.open(props, (Component) => {
      ModalStore.push(<Component {...props} />, { key: typeof key === "function" ? key(props) : key, isBackground });
    });
  return Object.assign(open, { preload: loader.preload, isLoaded: loader.isLoaded });
}
