import { action, observable } from "mobx";
import { ME } from "@/core/api/constants";
import type { Id } from "@/core/wire/common";
import type { VoiceState } from "@/core/wire/voice";
import type { VoiceStatePayload } from "@/gateway/payloads";

/** The voice state of a connection that is in a channel. Private calls have the guild id "@me". */
export type VoiceStateRecord = Readonly<VoiceState & { guild_id: Id; channel_id: Id }>;

interface GuildVoices {
  id: Id;
  voice_states?: readonly VoiceState[];
}

const NO_STATES: readonly VoiceStateRecord[] = [];

/** The voice states of all voice channels and calls: one for each connection, so a user may have several. */
export const VoiceStateManager = new (class VoiceStateManager {
  private readonly byConnection = observable.map<string, VoiceStateRecord>([], { deep: false });
  private readonly byChannel = observable.map<Id, readonly VoiceStateRecord[]>([], { deep: false });
  private readonly byGuild = observable.map<Id, readonly VoiceStateRecord[]>([], { deep: false });
  private readonly byUser = observable.map<Id, readonly VoiceStateRecord[]>([], { deep: false });

  getVoiceStateByConnectionId(connectionId: string | null | undefined): VoiceStateRecord | null {
    return this.byConnection.get(connectionId ?? "") ?? null;
  }

  /** In the order of joining. */
  getAllVoiceStatesInChannel(channelId: Id): readonly VoiceStateRecord[] {
    return this.byChannel.get(channelId) ?? NO_STATES;
  }

  /** `null` stands for the private calls. */
  getAllVoiceStatesInGuild(guildId: Id | null): readonly VoiceStateRecord[] {
    return this.byGuild.get(guildId ?? ME) ?? NO_STATES;
  }

  /** Returns the states of all the user's windows and devices. */
  getVoiceStatesOfUser(userId: Id | null | undefined): readonly VoiceStateRecord[] {
    return this.byUser.get(userId ?? "") ?? NO_STATES;
  }

  @action handleGatewayVoiceStateUpdate(state: VoiceState, guildId = state.guild_id): void {
    const { connection_id: id, channel_id } = state;
    if (!id) return;
    if (this.byConnection.get(id)?.channel_id !== channel_id) this.removeVoiceState(id);
    if (!channel_id) return;
    const record = { ...state, channel_id, guild_id: guildId ?? ME };
    this.byConnection.set(id, record);
    for (const [index, key] of this.getIndexEntries(record)) {
      const states = index.get(key) ?? NO_STATES;
      const position = states.findIndex((other) => other.connection_id === id);
      index.set(key, position < 0 ? [...states, record] : states.with(position, record));
    }
  }

  @action handleConnectionOpen(guilds: readonly GuildVoices[]): void {
    this.reset();
    for (const guild of guilds) this.handleGuildCreate(guild);
  }

  @action handleGuildCreate({ id, voice_states }: GuildVoices): void {
    if (!voice_states?.length) return;
    this.handleGuildDelete(id);
    for (const state of voice_states) this.handleGatewayVoiceStateUpdate(state, id);
  }

  @action handleGuildDelete(guildId: Id): void {
    for (const state of this.getAllVoiceStatesInGuild(guildId)) this.removeVoiceState(state.connection_id);
  }

  @action reset(): void {
    for (const index of [this.byConnection, this.byChannel, this.byGuild, this.byUser]) index.clear();
  }

  private removeVoiceState(connectionId: string): void {
    const record = this.byConnection.get(connectionId);
    if (!record) return;
    this.byConnection.delete(connectionId);
    for (const [index, key] of this.getIndexEntries(record)) {
      const rest = index.get(key)?.filter((other) => other !== record);
      if (rest?.length) index.set(key, rest);
      else index.delete(key);
    }
  }

  private getIndexEntries({ channel_id, guild_id, user_id }: VoiceStateRecord) {
    return [
      [this.byChannel, channel_id],
      [this.byGuild, guild_id],
      [this.byUser, user_id],
    ] as const;
  }
})();

/** Returns the fields of a voice state that its client sets, in the form that the gateway expects. */
export const toPayload = (state: VoiceState): VoiceStatePayload => ({
  guild_id: state.guild_id === ME ? null : state.guild_id,
  channel_id: state.channel_id,
  self_mute: state.self_mute,
  self_deaf: state.self_deaf,
  self_video: state.self_video,
  self_stream: state.self_stream,
  viewer_stream_key: state.viewer_stream_key,
  connection_id: state.connection_id,
});
