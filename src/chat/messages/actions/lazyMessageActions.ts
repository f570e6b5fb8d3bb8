import { t } from "@lingui/core/macro";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { deferred } from "@/uikit/util/deferred";
import { onDemand } from "@/uikit/util/onDemand";
import type * as Commands from "./messageCommands";

// What isn't needed to draw messages is loaded later.

export const MessageActionBar = deferred(() => import("./MessageActionBar"));
export const MessageAnnouncer = deferred(() => import("../list/MessageAnnouncer"));
export const MessageEditor = onDemand(() => import("../row/MessageEditor"));
export const UploadProgress = onDemand(() => import("../row/UploadProgress"));

let commands: typeof Commands | undefined;

export async function loadCommands() {
  commands ??= await import("./messageCommands");
  return commands;
}

/** Runs a command if the message allows it, and returns whether it did. Returns true until the commands have loaded. */
export const runCommand: typeof Commands.runCommand = (...args) => {
  if (commands) return commands.runCommand(...args);
  loadCommands().then(
    (loaded) => loaded.runCommand(...args),
    () => ToastStore.error(t`That didn't work. Please try again.`),
  );
  return true;
};
