import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import type { Id } from "@/core/wire/common";
import type { Message } from "@/core/wire/messages";
import { count, flag, number, shape, withDefault } from "@/core/wire/normalize/fields";
import { normalizeMessages } from "@/core/wire/normalize/messages";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { NSFWGateStore } from "@/stores/channels/NSFWGateStore";
import type { MessageSearchParams } from "./searchParams";
import { buildSearchRequestParams } from "./searchParams";

interface SearchAnswer {
  /** The server is still indexing, and has no results yet. */
  indexing: boolean;
  messages: Message[];
  total: number;
  hits_per_page: number;
}

const normalizeAnswer = shape<SearchAnswer>({
  indexing: flag,
  messages: normalizeMessages,
  total: count,
  hits_per_page: withDefault(number, 25),
});

/** Includes age-restricted channels only if the user has passed their gate. The others would make the total wrong. */
function applyAgeGate(channel: ChannelRecord, params: MessageSearchParams): MessageSearchParams {
  const isPassed = (id: Id) => ChannelStore.getChannel(id)?.isNSFW() && !NSFWGateStore.shouldShowGate(id);
  const gated = ChannelStore.allChannels
    .filter(
      ({ id, guildId }) =>
        (params.scope !== "current" || guildId === channel.guildId) && NSFWGateStore.shouldShowGate(id),
    )
    .map(({ id }) => id);
  const excluded = [...(params.excludeChannelId ?? []), ...gated];
  return {
    ...params,
    includeNsfw: params.includeNsfw ?? ([channel.id, ...(params.channelId ?? [])].some(isPassed) || undefined),
    excludeChannelId: excluded.length > 0 ? excluded : undefined,
  };
}

export async function searchMessages(channel: ChannelRecord, params: MessageSearchParams, signal: AbortSignal) {
  const context = { context_channel_id: channel.id, context_guild_id: channel.guildId };
  const body = buildSearchRequestParams(applyAgeGate(channel, params), context);
  return normalizeAnswer((await HttpClient.post({ url: Endpoints.searchMessages, body, signal })).body);
}
