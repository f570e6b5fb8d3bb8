import { Logger } from "@/core/util/Logger";
import type { alertDialogs } from "./alertDialogs";

type Dialogs = typeof alertDialogs;
type Alerts = { [Name in keyof Dialogs]: (...args: Parameters<Dialogs[Name]>) => void };

/** Called right after the first paint: without a network it is too late to fetch what reports that. */
export const loadMessageAlerts = () => import("./alertDialogs");

/** The functions of `alertDialogs`, loaded on demand. */
export const messageAlerts = new Proxy({} as Alerts, {
  get:
    (_, name: keyof Dialogs) =>
    (...args: [never]) =>
      void loadMessageAlerts()
        .then(({ alertDialogs }) => alertDialogs[name](...args))
        .catch((error) => new Logger("MessageAlerts").error(`Failed to show ${name}:`, error)),
});
