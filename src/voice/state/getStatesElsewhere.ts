import { UserStore } from "@/stores/users/UserStore";
import { VoiceConnectionStore } from "./VoiceConnectionStore";
import { VoiceStateManager } from "./VoiceStateManager";

/** Returns the voice states of the user's other windows and devices. */
export const getStatesElsewhere = () =>
  VoiceStateManager.getVoiceStatesOfUser(UserStore.currentUserId).filter(
    ({ connection_id: id }) =>
      id !== VoiceConnectionStore.connectionId && !VoiceConnectionStore.leftConnectionIds.has(id),
  );
