import { t } from "@lingui/core/macro";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { onDemand } from "@/uikit/util/onDemand";
import type * as Commands from "./messageCommands";

// What acts on messages or reads them out is not needed to paint them. It is fetched right after the first paint.

export const MessageActionBar = onDemand(() => import("./MessageActionBar"));
export const MessageAnnouncer = onDemand(() => import("../list/MessageAnnouncer"));
export const MessageEditor = onDemand(() => import("../row/MessageEditor"));
export const UploadProgress = onDemand(() => import("../row/UploadProgress"));

let commands: typeof Commands | undefined;

async function loadCommands() {
  commands ??= await import("./messageCommands");
  return commands;
}

export function preloadMessageActions(): Promise<unknown> {
  for (const component of [MessageActionBar, MessageAnnouncer, MessageEditor, UploadProgress]) component.preload();
  return loadCommands();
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
