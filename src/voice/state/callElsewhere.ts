import { computed } from "mobx";
import { isEqual } from "@/core/util/isEqual";
import { UserStore } from "@/stores/users/UserStore";
import { VoiceConnectionStore } from "./VoiceConnectionStore";
import { VoiceStateManager } from "./VoiceStateManager";

/** The user's connections in other windows and on other devices. */
export const getStatesElsewhere = () =>
  VoiceStateManager.getVoiceStatesOfUser(UserStore.currentUserId).filter(
    ({ connection_id: id }) =>
      id !== VoiceConnectionStore.connectionId && !VoiceConnectionStore.leftConnectionIds.has(id),
  );

/**
 * In a window without a call: whether the user is silent and hears nothing in the call that they have in another window
 * or on another device. The window's own buttons show that, or somebody would be heard who reads that they are muted.
 */
export const callElsewhere = computed(
  () => {
    const states = VoiceConnectionStore.channelId ? [] : getStatesElsewhere();
    if (states.length === 0) return null;
    return {
      self_mute: states.every(({ self_mute, mute }) => self_mute || mute),
      self_deaf: states.every(({ self_deaf, deaf }) => self_deaf || deaf),
    };
  },
  { equals: isEqual },
);
