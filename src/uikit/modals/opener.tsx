import { t } from "@lingui/core/macro";
import type { ComponentType } from "react";
import { Logger } from "@/core/Logger";
import { ToastStore } from "../toasts/ToastStore";
import { ModalStore } from "./ModalStore";

const log = new Logger("Modal");

interface OpenerOptions<Props> {
  /** A modal exists once under its key: opening it again changes its props. */
  key?: string | ((props: Props) => string);
  /** Stays drawn under the modals above it, as the settings do, and is not opened twice. Needs a key. */
  isBackground?: boolean;
}

interface ModalOpener<Props> {
  // biome-ignore lint/complexity/noBannedTypes: only "{}" tells whether every prop is optional
  (...props: {} extends Props ? [props?: Props] : [props: Props]): Promise<void>;
  /** Fetches the code ahead, on hover or focus. */
  preload: () => void;
}

/**
 * `modal(() => import("./features/profiles/ProfileModal"))` makes the function that opens the one component which this
 * module exports. Its code is fetched when it first opens.
 */
export function modal<Props extends object>(
  load: () => Promise<Record<string, ComponentType<Props>>>,
  { key, isBackground }: OpenerOptions<Props> = {},
): ModalOpener<Props> {
  let isLoading = false;

  async function open(props = {} as Props) {
    if (isLoading) return;
    isLoading = true;
    try {
      const Component = Object.values(await load())[0]!;
      ModalStore.push(<Component {...props} />, { key: typeof key === "function" ? key(props) : key, isBackground });
    } catch (error) {
      log.error("Failed to load a dialog", error);
      ToastStore.error(t`This couldn't be opened. Check your connection and try again.`);
    } finally {
      isLoading = false;
    }
  }

  return Object.assign(open, { preload: () => void load().catch(() => {}) });
}
