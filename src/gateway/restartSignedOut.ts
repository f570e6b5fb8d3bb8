import { getPage } from "@/core/shell/environment";
import { fetchFresh } from "@/core/shell/fetchFresh";
import { replaceWith } from "@/router/RouterUtils";

/**
 * Opens `path` and reloads the page, so that nothing of the signed-out account keeps running. Without a connection the
 * page isn't reloaded, because the browser could only show an error. The stores are empty in both cases.
 */
export async function restartSignedOut(path: string) {
  const isReachable = await fetchFresh("/version.json").catch(() => null);
  replaceWith(path);
  if (isReachable) getPage()?.location.reload();
}
