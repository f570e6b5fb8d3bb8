import { getPage } from "@/core/shell/environment";
import { fetchFresh } from "@/core/shell/fetchFresh";
import { replaceWith } from "@/router/RouterUtils";

/**
 * Goes to `path` on a fresh page, where nothing runs on for those who were signed in. Without a connection, the browser
 * would have only an error to show: this page stays, which has forgotten them as well.
 */
export async function restartSignedOut(path: string) {
  const isReachable = await fetchFresh("/version.json").catch(() => null);
  replaceWith(path);
  if (isReachable) getPage()?.location.reload();
}
