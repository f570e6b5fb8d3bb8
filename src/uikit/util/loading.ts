import { t } from "@lingui/core/macro";
import { type ComponentType, isValidElement } from "react";
import { findNewBuild } from "@/core/shell/findNewBuild";
import { Logger } from "@/core/util/Logger";
import { blockTyping } from "../focus/blockTyping";
import { isWriting } from "../focus/writing";
import { ToastStore } from "../toasts/ToastStore";
import { beginOpening } from "./pendingOpenings";

const log = new Logger("Overlays");

/** Fetches a module that exports one component. */
export type Load<Props> = () => Promise<Record<string, ComponentType<Props>>>;

/** The props, which may be left out when none is required, and options for this one opening. */
// biome-ignore lint/complexity/noBannedTypes: only "{}" tells whether every prop is optional
export type PropsArgument<Props, Options = never> = {} extends Props
  ? [props?: Props, options?: Options]
  : [props: Props, options?: Options];

interface PendingOpening {
  args: unknown;
  isWanted: () => boolean;
  done: Promise<void>;
}

/** Compares props the way a user would tell two calls apart: callbacks are new closures each time, and don't count. */
function areAlike(a: unknown, b: unknown, depth = 6): boolean {
  if (Object.is(a, b) || (typeof a === "function" && typeof b === "function")) return true;
  if (depth === 0) return false;
  if (isValidElement(a) && isValidElement(b)) return a.type === b.type && areAlike(a.props, b.props, depth - 1);
  if (!isPlain(a) || !isPlain(b)) return false;
  return Object.keys({ ...a, ...b }).every((key) => areAlike(a[key], b[key], depth - 1));
}

const isPlain = (value: unknown): value is Record<string, unknown> =>
  Array.isArray(value) || (typeof value === "object" && value?.constructor === Object);

/**
 * The loading that all overlay openers share: calls `show` once the component has loaded. A repeat with the same `args`
 * meanwhile (a double click) joins it.
 */
export function createOverlayLoader<Props>(load: Load<Props>) {
  let loaded: ComponentType<Props> | undefined;
  const pending = new Set<PendingOpening>();

  async function fetchComponent() {
    loaded ??= Object.values(await load())[0];
    return loaded;
  }

  return (args: unknown, show: (Component: ComponentType<Props>) => void): Promise<void> => {
    const same = [...pending].find((other) => other.isWanted() && areAlike(other.args, args));
    if (same) return same.done;
    const isWanted = beginOpening();
    const opening: PendingOpening = {
      args,
      isWanted,
      done: (loaded ? Promise.resolve(loaded) : loadToOpen(fetchComponent)).then((Component) => {
        pending.delete(opening);
        if (Component && isWanted()) show(Component);
      }),
    };
    pending.add(opening);
    return opening.done;
  };
}

/** Loads what is about to open. What is typed before that shows, or after it has failed, is for nothing else. */
export async function loadToOpen<Module>(load: () => Promise<Module>): Promise<Module | undefined> {
  const isWanted = beginOpening();
  // What opens by itself leaves the keys to whoever writes.
  const unblock = isWriting() ? undefined : blockTyping();
  const module = await loadOrTell(load);
  if (module) unblock?.();
  return isWanted() ? module : undefined;
}

/** Loads a part of the program, or tells the user why that fails and returns undefined. `message` blames the line. */
export async function loadOrTell<Module>(load: () => Promise<Module>, message?: string): Promise<Module | undefined> {
  try {
    return await load();
  } catch (error) {
    log.error("Failed to load a part of the program", error);
    if (await findNewBuild()) offerReload();
    else ToastStore.error(message ?? t`This couldn't be opened. Check your connection and try again.`);
  }
}

function offerReload(): void {
  const children = t`There is a new version. Reload the app to open this.`;
  ToastStore.createToast({ type: "info", children, timeout: 10_000, onClick: () => location.reload() });
}
