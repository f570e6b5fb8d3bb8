import { createOverlayLoader, type Load, type PropsArgument } from "../util/loadComponent";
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

/** Called while a dialog loads. Returns what to call when it is there. */
let keepKeys: (() => () => void) | undefined;

export function setKeyKeeper(keeper: typeof keepKeys): void {
  keepKeys = keeper;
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
  async function open(...[props = {} as Props]: PropsArgument<Props>): Promise<void> {
    const handOver = loader.isLoaded() ? undefined : keepKeys?.();
    await loader.open(props, (Component) => {
      ModalStore.push(<Component {...props} />, { key: typeof key === "function" ? key(props) : key, isBackground });
    });
    handOver?.();
  }
  return Object.assign(open, { preload: loader.preload, isLoaded: loader.isLoaded });
}
