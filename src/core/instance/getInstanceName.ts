import { parseUrl } from "../util/parseUrl";
import type { InstanceRef } from "./RuntimeConfigStore";

/** Returns the name under which the user sees an instance: the host and path of its API. */
export function getInstanceName({ apiEndpoint }: InstanceRef): string {
  const url = parseUrl(apiEndpoint);
  return url ? url.host + url.pathname.replace(/^\/api$/, "") : apiEndpoint;
}
