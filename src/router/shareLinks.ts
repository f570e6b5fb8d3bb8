import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { getPage } from "@/core/shell/environment";
import { Routes } from "./Routes";

/** The absolute URL of an in-app path, for sharing. */
function toPublicUrl(path: string): string {
  const { marketingEndpoint, webAppEndpoint } = RuntimeConfigStore;
  const { protocol = "https:", origin = "" } = getPage()?.location ?? {};
  const host = [marketingEndpoint, webAppEndpoint, origin].map((url) => URL.parse(url)?.host).find(Boolean);
  return `${protocol}//${host}${path}`;
}

/** The link to a channel or to one of its messages. */
export const buildChannelLink = (...place: Parameters<typeof Routes.channel>): string =>
  toPublicUrl(Routes.channel(...place));
