import { onDemand } from "../util/onDemand";

export const LazyMenuSheet = onDemand(() => import("./MenuSheet"), { throwsOnFailure: true });
