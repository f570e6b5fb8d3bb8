import { Reach } from "@/core/settings/privacyFlags";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { isNativeMobile } from "@/core/shell/NativeUtils";
import type { Id } from "@/core/wire/common";
import { isDoNotDisturb } from "@/stores/notifications/attention";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { CallStore } from "@/voice/calls/CallStore";

/** Somebody's own phone may still ring, as the choice of that status says. */
export const mustNotDisturb = (): boolean => !isNativeMobile() && isDoNotDisturb();

/** Only a call with a friend in it plays the ringtone, and none for somebody who has silenced all calls. */
export const ringsAloud = (channelId: Id): boolean =>
  !mustNotDisturb() &&
  !(UserSettingsStore.incomingCallFlags & Reach.SILENT_CALLS) &&
  CallStore.getParticipants(channelId).some((id) => RelationshipStore.isFriend(id));
