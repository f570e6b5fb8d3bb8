import { plural } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { WindowStore } from "@/core/window/WindowStore";
import { VisuallyHidden } from "@/uikit/layout/VisuallyHidden";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { useVoiceMembers } from "@/voice/useVoiceMembers";
import { VoiceControlBar } from "../controls/VoiceControlBar";
import { FocusLayout } from "./FocusLayout";
import { VideoGridLayout } from "./VideoGridLayout";
import { VoiceCallLayoutModel } from "./VoiceCallLayoutModel";
import styles from "./VoiceCallView.module.css";

/** The view of the voice channel that this window has joined. */
export const VoiceCallView = observer(function VoiceCallView() {
  useEffect(() => VoiceCallLayoutModel.follow(), []);
  useEffect(() => () => WindowStore.leaveFullscreen(), []);
  useVoiceMembers(MediaEngineFacade.channelId);
  const main = VoiceCallLayoutModel.focusMainTrack;
  const participantCount = VoiceCallLayoutModel.cameraTracksAll.length;

  return (
    <div className={styles.view}>
      <VisuallyHidden aria-live="polite" aria-atomic>
        {plural(participantCount, {
          one: `${participantCount} participant in call`,
          other: `${participantCount} participants in call`,
        })}
      </VisuallyHidden>
      <div className={styles.stage}>
        {main ? <FocusLayout main={main} /> : <VideoGridLayout tracks={VoiceCallLayoutModel.gridTracks} />}
      </div>
      <VoiceControlBar />
    </div>
  );
});
