import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { updateMember } from "@/stores/members/memberActions";
import { UserStore } from "@/stores/users/UserStore";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { leaveCall } from "./calls/CallActionCreators";
import { MediaEngineFacade } from "./MediaEngineFacade";
import { toPayload, type VoiceStateRecord } from "./state/VoiceStateManager";
import { disconnectConnections } from "./VoiceStateActionCreators";

type VoiceUpdate = Parameters<typeof updateMember>[2];

/** Changes a member's voice state as a moderator. Shows a failure to the user and returns false. */
export async function moderateVoice(guildId: Id, userId: Id, update: VoiceUpdate): Promise<boolean> {
  try {
    await updateMember(guildId, userId, update);
    return true;
  } catch (error) {
    toastFailure(error, t`Couldn't update this member`);
    return false;
  }
}

/** Moves one connection. Another device of the user arrives muted and deafened, as the user may not be near it. */
export function moveConnection(state: VoiceStateRecord, channel_id: Id): void {
  const { guild_id, user_id, connection_id } = state;
  if (connection_id === MediaEngineFacade.connectionId)
    void MediaEngineFacade.connectToVoiceChannel(guild_id, channel_id);
  else if (user_id !== UserStore.currentUserId) void moderateVoice(guild_id, user_id, { channel_id, connection_id });
  else
    ConnectionStore.socket?.updateVoiceState({
      ...toPayload(state),
      channel_id,
      self_mute: true,
      self_deaf: true,
      self_video: false,
      self_stream: false,
    });
}

/** Moves all of a user's devices, and keeps their flags. */
export function moveConnections(states: readonly VoiceStateRecord[], channel_id: Id): void {
  for (const state of states) ConnectionStore.socket?.updateVoiceState({ ...toPayload(state), channel_id });
}

export function disconnectConnection({ guild_id, user_id, connection_id }: VoiceStateRecord): void {
  if (connection_id === MediaEngineFacade.connectionId) void leaveCall();
  else if (user_id === UserStore.currentUserId) disconnectConnections([connection_id]);
  else void moderateVoice(guild_id, user_id, { channel_id: null, connection_id });
}
