import { onDemand } from "../util/onDemand";

/** Desktops never load the sheet. */
export const LazyMenuSheet = onDemand(() => import("./MenuSheet"), { throwsOnFailure: true });
