import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { WindowStore } from "@/core/window/WindowStore";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { CallStore } from "@/voice/calls/CallStore";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { VoiceCallLayoutModel } from "../view/VoiceCallLayoutModel";
import { CallParticipant } from "./CallParticipant";
import styles from "./CallStrip.module.css";

const callAvatarSizes = [100, 60, 40];
const SMALLEST_AVATAR = 30;
const SIDEBAR_WIDTH = 320;
const GAP = 16;

/** The avatars of the users in a conversation's call, the current user first, and of those who are being called. */
export const CallParticipantsRow = observer(function CallParticipantsRow({ channelId }: { channelId: Id }) {
  const ids = [...new Set([...CallStore.getParticipants(channelId), ...(CallStore.getCall(channelId)?.ringing ?? [])])];
  const isSelf = (id: Id) => Number(id === UserStore.currentUserId);
  const users = ids.sort((one, other) => isSelf(other) - isSelf(one)).flatMap((id) => UserStore.getUser(id) ?? []);
  if (users.length === 0) return null;
  const available = WindowStore.windowSize.width - (MobileLayoutStore.enabled ? 2 * GAP : SIDEBAR_WIDTH);
  // If there are videos, the avatars are small.
  const hasVideos = MediaEngineFacade.channelId === channelId && VoiceCallLayoutModel.videoTracks.length > 0;
  const size =
    callAvatarSizes.slice(hasVideos ? -1 : 0).find((one) => available > users.length * (one + GAP)) ?? SMALLEST_AVATAR;

  return (
    <fieldset className={styles.participants} aria-label={t`Call participants`}>
      {users.map((user) => (
        <CallParticipant key={user.id} user={user} channelId={channelId} size={size} />
      ))}
    </fieldset>
  );
});
