import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { getPage } from "@/core/shell/environment";
import { Routes } from "./Routes";

/** Returns the absolute URL of an in-app path, for sharing. */
function toPublicUrl(path: string): string {
  const { marketingEndpoint, webAppEndpoint } = RuntimeConfigStore;
  const { protocol = "https:", origin = "" } = getPage()?.location ?? {};
  const host = [marketingEndpoint, webAppEndpoint, origin].map((url) => URL.parse(url)?.host).find(Boolean);
  return `${protocol}//${host}${path}`;
}

/** Returns the URL of a channel or of one of its messages, for sharing. */
export const buildChannelLink = (...place: Parameters<typeof Routes.channel>): string =>
  toPublicUrl(Routes.channel(...place));
