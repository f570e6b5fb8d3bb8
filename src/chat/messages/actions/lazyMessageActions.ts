import { t } from "@lingui/core/macro";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { deferred } from "@/uikit/util/deferred";
import { onDemand } from "@/uikit/util/onDemand";
import type * as Commands from "./messageCommands";

// What acts on messages or reads them out is not needed to paint them.

export const MessageActionBar = deferred(() => import("./MessageActionBar"));
export const MessageAnnouncer = deferred(() => import("../list/MessageAnnouncer"));
export const MessageEditor = onDemand(() => import("../row/MessageEditor"));
export const UploadProgress = onDemand(() => import("../row/UploadProgress"));

let commands: typeof Commands | undefined;

export async function loadCommands() {
  commands ??= await import("./messageCommands");
  return commands;
}

/** Runs a command if the message allows it. Before the table has loaded, every command counts as handled. */
export const runCommand: typeof Commands.runCommand = (...args) => {
  if (commands) return commands.runCommand(...args);
  loadCommands().then(
    (loaded) => loaded.runCommand(...args),
    () => ToastStore.error(t`That didn't work. Please try again.`),
  );
  return true;
};
