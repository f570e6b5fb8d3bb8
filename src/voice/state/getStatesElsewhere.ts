import { UserStore } from "@/stores/users/UserStore";
import { VoiceConnectionStore } from "./VoiceConnectionStore";
import { VoiceStateManager } from "./VoiceStateManager";

/** The user's connections in other windows and on other devices. */
export const getStatesElsewhere = () =>
  VoiceStateManager.getVoiceStatesOfUser(UserStore.currentUserId).filter(
    ({ connection_id: id }) =>
      id !== VoiceConnectionStore.connectionId && !VoiceConnectionStore.leftConnectionIds.has(id),
  );
