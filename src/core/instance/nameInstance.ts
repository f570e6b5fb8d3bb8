import { parseUrl } from "../util/parseUrl";
import type { ApiOwner } from "./RuntimeConfigStore";

/** What an instance is called where it asks for something: host and path, as people would say it. */
export function nameInstance({ apiEndpoint }: ApiOwner): string {
  const url = parseUrl(apiEndpoint);
  return url ? url.host + url.pathname.replace(/^\/api$/, "") : apiEndpoint;
}
