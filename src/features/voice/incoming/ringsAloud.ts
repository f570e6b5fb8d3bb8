import { Reach } from "@/core/settings/privacyFlags";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import type { Id } from "@/core/wire/common";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { CallStore } from "@/voice/calls/CallStore";

/** Only a call with a friend in it plays the ringtone, and none for somebody who has silenced all calls. */
export const ringsAloud = (channelId: Id): boolean =>
  !(UserSettingsStore.incomingCallFlags & Reach.SILENT_CALLS) &&
  CallStore.getParticipants(channelId).some((id) => RelationshipStore.isFriend(id));
