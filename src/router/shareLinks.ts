import { ME } from "@/core/api/constants";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { getPage } from "@/core/shell/environment";
import type { Id } from "@/core/wire/common";
import { Routes } from "./Routes";

/** The absolute URL of an in-app path, for sharing. */
function toPublicUrl(path: string): string {
  const { marketingEndpoint, webAppEndpoint } = RuntimeConfigStore;
  const { protocol = "https:", origin = "" } = getPage()?.location ?? {};
  const host = [marketingEndpoint, webAppEndpoint, origin].map((url) => URL.parse(url)?.host).find(Boolean);
  return `${protocol}//${host}${path}`;
}

export const buildChannelLink = (guildId: Id | null | undefined, channelId: Id): string =>
  toPublicUrl(Routes.guildChannel(guildId || ME, channelId));

export const buildMessageLink = (guildId: Id | null | undefined, channelId: Id, messageId: Id): string =>
  toPublicUrl(Routes.channelMessage(guildId || ME, channelId, messageId));
