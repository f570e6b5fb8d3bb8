import type { ChannelType } from "@/core/api/constants";
import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import type { Channel, Overwrite, RtcRegion } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import { normalizeChannel } from "@/core/wire/normalize/channels";
import { listOf, shape, string, text } from "@/core/wire/normalize/fields";
import { expectLoss } from "@/stores/selection/accessLossNotices";
import { ChannelStore } from "./ChannelStore";

// The stores are updated by gateway events, not by these requests.

const request = loggedRequests("Channels");

export interface NewChannel {
  name: string;
  type: ChannelType;
  parent_id?: Id | null;
  /** Where a link channel leads. */
  url?: string | null;
  bitrate?: number | null;
  user_limit?: number | null;
}

export const createChannel = (guildId: Id, channel: NewChannel) =>
  request("create channel", HttpClient.post(Endpoints.guildChannels(guildId), channel)).then(normalizeChannel);

export const updateChannel = (channelId: Id, update: Partial<Channel>) =>
  request(`update channel ${channelId}`, HttpClient.patch<Channel>(Endpoints.channel(channelId), update));

export interface ChannelMove {
  channelId: Id;
  newParentId: Id | null;
  /** The channel above the new place. Null makes the channel the first of its category. */
  precedingSiblingId: Id | null;
  position: number;
}

export const moveChannel = (guildId: Id, { channelId, newParentId, precedingSiblingId, position }: ChannelMove) =>
  request(
    `move channel ${channelId}`,
    HttpClient.patch(Endpoints.guildChannels(guildId), [
      { id: channelId, parent_id: newParentId, preceding_sibling_id: precedingSiblingId, position },
    ]),
  );

/** Replaces all overwrites of the channel. */
export const updatePermissionOverwrites = (channelId: Id, permission_overwrites: readonly Overwrite[]) =>
  request(
    `update permission overwrites for channel ${channelId}`,
    HttpClient.patch<Channel>(Endpoints.channel(channelId), { permission_overwrites }),
  );

/** Requests that close a conversation. */
const closings = new Set<Promise<unknown>>();

/** Resolves once all pending close requests are answered: a late one would close a conversation that was reopened. */
export const whenCloseRequestsAnswered = (): Promise<unknown> => Promise.allSettled(closings);

/**
 * Deletes a guild's channel, closes a conversation, or leaves a group. With `silent`, the group gets no message about
 * it. A private channel disappears from the list at once, and comes back if the request fails.
 */
export async function deleteChannel(
  channelId: Id,
  silent = false,
  { optimistic = ChannelStore.getChannel(channelId)?.isPrivate() }: { optimistic?: boolean } = {},
): Promise<void> {
  if (optimistic) ChannelStore.removeChannelOptimistically(channelId);
  const query = { silent: silent || null };
  const deletion = HttpClient.delete({ url: Endpoints.channel(channelId), query });
  if (optimistic) closings.add(deletion);
  try {
    await request(`delete channel ${channelId}`, expectLoss(channelId, deletion));
    ChannelStore.clearOptimisticallyRemovedChannel(channelId);
  } catch (error) {
    ChannelStore.rollbackChannelDeletion(channelId);
    throw error;
  } finally {
    closings.delete(deletion);
  }
}

const normalizeRegions = listOf(shape<RtcRegion>({ id: string, name: text, emoji: text }));

export const fetchChannelRtcRegions = (channelId: Id) =>
  request(
    `fetch RTC regions for channel ${channelId}`,
    HttpClient.get(`${Endpoints.channel(channelId)}/rtc-regions`),
  ).then(normalizeRegions);
