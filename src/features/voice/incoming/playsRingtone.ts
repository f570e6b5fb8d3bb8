import { Reach } from "@/core/settings/privacyFlags";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { isNativeMobile } from "@/core/shell/NativeUtils";
import type { Id } from "@/core/wire/common";
import { isDoNotDisturb } from "@/stores/notifications/notificationRules";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { CallStore } from "@/voice/calls/CallStore";

/** Returns whether Do Not Disturb silences calls on this device. In the phone app, calls ring despite that status. */
export const mustNotDisturb = (): boolean => !isNativeMobile() && isDoNotDisturb();

/** Returns whether a call rings aloud: a friend is in it, and neither Do Not Disturb nor a setting silences it. */
export const playsRingtone = (channelId: Id): boolean =>
  !mustNotDisturb() &&
  !(UserSettingsStore.incomingCallFlags & Reach.SILENT_CALLS) &&
  CallStore.getParticipants(channelId).some((id) => RelationshipStore.isFriend(id));
