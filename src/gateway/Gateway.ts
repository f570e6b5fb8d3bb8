import type { GuildSubscriptionsPayload, MembersRequest, PresencePayload, VoiceStatePayload } from "./payloads";

/** One session on the platform's socket, through any number of connections. */
export class Gateway {
  #socket: WebSocket | null = null;

  updatePresence(presence: PresencePayload) {
    this.#send(3, presence);
  }

  updateVoiceState(state: VoiceStatePayload) {
    this.#send(4, state);
  }

  requestGuildMembers({ guildId, userIds, ...request }: MembersRequest) {
    this.#send(8, { guild_id: guildId, ...request, user_ids: userIds && [...new Set(userIds)] });
  }

  updateGuildSubscriptions(payload: GuildSubscriptionsPayload) {
    this.#send(14, payload);
  }

  #send(op: number, d: unknown) {
    this.#socket?.send(JSON.stringify({ op, d }));
  }
}
