import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { Logger } from "@/core/util/Logger";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { GuildAvailabilityStore } from "@/stores/guilds/GuildAvailabilityStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";

const log = new Logger("ReadStateCleanup");
/** Keeps a large clean-up below the rate limits. */
const PAUSE_MS = 300;

let running: Promise<void> | undefined;

/** Returns whether all channels are loaded. Only then is a missing channel really gone. */
export const areAllChannelsKnown = (): boolean =>
  GatewayConnectionStore.isReady && GuildAvailabilityStore.totalUnavailableGuilds === 0;

// Called again before each request, as the account, a permission or an outage may have changed meanwhile.
const findStale = () =>
  areAllChannelsKnown() ? ReadStateStore.getChannelIds().find((id) => !ReadStateStore.canTrackUnreads(id)) : undefined;

async function deleteAll(): Promise<void> {
  for (let id = findStale(); id; id = findStale()) {
    ReadStateStore.forgetChannel(id);
    await HttpClient.delete({ url: Endpoints.channelMessagesAck(id) }).catch((error) =>
      log.warn(`Failed to delete read state for ${id}:`, error),
    );
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
}

/** Deletes the read states of channels that are gone or can no longer be read. */
export function cleanupStaleReadStates(): Promise<void> {
  running ??= deleteAll().finally(() => {
    running = undefined;
  });
  return running;
}
