import { onDemand } from "../util/onDemand";

/** Fetched right after the first paint, or beside the items of a menu that opens sooner. */
export const LazyContextMenu = onDemand(() => import("./ContextMenu"), { throwsOnFailure: true });
