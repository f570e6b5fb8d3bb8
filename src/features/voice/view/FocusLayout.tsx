import { t } from "@lingui/core/macro";
import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { CaretUpIcon } from "@phosphor-icons/react/dist/csr/CaretUp";
import { observer } from "mobx-react-lite";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { updateVoiceSettings, VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";
import { VoiceParticipantTile } from "../tile/VoiceParticipantTile";
import { VideoGridLayout } from "./VideoGridLayout";
import { getTrackKey, type TrackReference, VoiceCallLayoutModel } from "./VoiceCallLayoutModel";
import styles from "./VoiceCallView.module.css";

/** One large tile, and below it a carousel with the participants' cameras, which can be hidden. */
export const FocusLayout = observer(function FocusLayout({ main }: { main: TrackReference }) {
  const { showParticipantsCarousel: isShown } = VoiceSettingsStore;
  return (
    <>
      <VideoGridLayout tracks={[main]} />
      <Tooltip position="bottom" text={isShown ? t`Hide Participants` : t`Show Participants`}>
        <button
          type="button"
          className={styles.carouselToggle}
          aria-label={isShown ? t`Hide Participants` : t`Show Participants`}
          onClick={() => updateVoiceSettings({ showParticipantsCarousel: !isShown })}
        >
          {isShown ? <CaretDownIcon size={16} weight="bold" /> : <CaretUpIcon size={16} weight="bold" />}
        </button>
      </Tooltip>
      {isShown && (
        <div className={styles.carousel}>
          {VoiceCallLayoutModel.carouselTracks.map((track) => (
            <VoiceParticipantTile key={getTrackKey(track)} {...track} showFocusIndicator />
          ))}
        </div>
      )}
    </>
  );
});
