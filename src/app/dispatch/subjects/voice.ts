import { UserStore } from "@/stores/users/UserStore";
import { CallStore } from "@/voice/calls/CallStore";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";
import { stopAllSounds } from "@/voice/sounds/SoundStore";
import { VoiceStateManager } from "@/voice/state/VoiceStateManager";
import type { Subject } from "../Subject";

const followPremium = () => VoiceSettingsStore.setPremium(UserStore.currentUser?.isPremium() ?? false);
const handleGatewayReconnect = () => MediaEngineFacade.connection?.handleGatewayReconnect();

export const voice: Subject = {
  accountStores: [MediaEngineFacade, VoiceStateManager, CallStore],
  events: {
    SIGNED_OUT: [stopAllSounds],
    READY: [
      followPremium,
      ({ guilds }) => VoiceStateManager.handleConnectionOpen(guilds),
      () => CallStore.reset(),
      handleGatewayReconnect,
    ],
    CONNECTION_RESUMED: [handleGatewayReconnect],
    GATEWAY_ERROR: [(error) => MediaEngineFacade.connection?.handleGatewayError(error)],
    USER_UPDATE: [followPremium],
    GUILD_CREATE: [(guild) => VoiceStateManager.handleGuildCreate(guild)],
    GUILD_SYNC: [(guild) => VoiceStateManager.handleGuildCreate(guild)],
    GUILD_DELETE: [({ id }) => VoiceStateManager.handleGuildDelete(id)],
    VOICE_STATE_UPDATE: [
      (state) => VoiceStateManager.handleGatewayVoiceStateUpdate(state),
      (state) => MediaEngineFacade.connection?.handleVoiceStateUpdate(state),
    ],
    VOICE_SERVER_UPDATE: [(update) => MediaEngineFacade.handleVoiceServerUpdate(update)],
    CALL_CREATE: [(call) => CallStore.handleCallUpdate(call)],
    CALL_UPDATE: [(call) => CallStore.handleCallUpdate(call)],
    CALL_DELETE: [({ channel_id }) => CallStore.handleCallDelete(channel_id)],
    CHANNEL_DELETE: [({ id }) => CallStore.handleCallDelete(id)],
  },
};
