import { autorun, computed, computedStruct, reaction, runInAction } from "mobx";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { CallLayoutStore, type LayoutMode } from "@/voice/settings/CallLayoutStore";
import { VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";
import type { VoiceParticipantSnapshot } from "@/voice/state/VoiceParticipantManager";

/** What one tile shows. Every participant has a camera tile, with or without a picture. */
export interface TrackReference {
  identity: string;
  source: "camera" | "screen_share";
}

const MAX_GRID_CAMERAS = 12;

export const getTrackKey = ({ identity, source }: TrackReference): string => `${identity}-${source}`;
const sortByIdentity = (tracks: readonly TrackReference[]) =>
  tracks.toSorted((one, other) => one.identity.localeCompare(other.identity));

function listTracks(
  source: TrackReference["source"],
  isListed: (participant: VoiceParticipantSnapshot) => boolean,
): TrackReference[] {
  return [...MediaEngineFacade.participants.values()].filter(isListed).map(({ identity }) => ({ identity, source }));
}

/** The tiles of a call. Lists are compared by content, so that a layout redraws only when a tile comes or goes. */
export const VoiceCallLayoutModel = new (class VoiceCallLayoutModel {
  @computedStruct get screenShareTracks() {
    return listTracks("screen_share", (participant) => participant.isScreenShareEnabled);
  }

  @computedStruct get cameraTracksAll() {
    return listTracks("camera", () => true);
  }

  @computedStruct get liveCameraTracks() {
    return listTracks("camera", (participant) => participant.isCameraEnabled);
  }

  /** Participants without video may be hidden, but not if nobody has video. */
  get filteredCameraTracks() {
    const hidesOthers = !VoiceSettingsStore.showNonVideoParticipants && this.videoTracks.length > 0;
    return hidesOthers ? this.liveCameraTracks : this.cameraTracksAll;
  }

  get gridTracks() {
    return [...this.screenShareTracks, ...this.filteredCameraTracks];
  }

  /** Only tiles with a picture, screen shares first. */
  get videoTracks() {
    return [...sortByIdentity(this.screenShareTracks), ...sortByIdentity(this.liveCameraTracks)];
  }

  @computed get carouselTracks() {
    return sortByIdentity(this.filteredCameraTracks.length > 0 ? this.filteredCameraTracks : this.cameraTracksAll);
  }

  /**
   * The large tile of the focus layout, undefined in the grid. A pin wins over a screen share, and the pinned
   * participant's screen over their camera.
   */
  @computedStruct get focusMainTrack(): TrackReference | undefined {
    if (CallLayoutStore.layoutMode === "grid") return undefined;
    const candidates = [...sortByIdentity(this.screenShareTracks), ...this.carouselTracks];
    return candidates.find(({ identity }) => identity === CallLayoutStore.pinnedParticipantIdentity) ?? candidates[0];
  }

  /** Updates `CallLayoutStore` when the call changes. Returns a function that stops the updates. */
  follow(): () => void {
    const stops = [
      reaction(
        () => !CallLayoutStore.userOverride && this.automaticMode,
        (mode) => {
          // Without an override, any pin was automatic and must not hide the next screen share.
          if (mode === "grid") CallLayoutStore.setPinnedParticipant(null);
          else if (mode) CallLayoutStore.setLayoutMode(mode);
        },
        { fireImmediately: true },
      ),
      autorun(() => this.correctPin()),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }

  private get automaticMode(): LayoutMode {
    return this.screenShareTracks.length > 0 || this.filteredCameraTracks.length > MAX_GRID_CAMERAS ? "focus" : "grid";
  }

  private correctPin(): void {
    const { pinnedParticipantIdentity: pin, userOverride } = CallLayoutStore;
    const { cameraTracksAll: everybody, focusMainTrack: main } = this;
    const screens = sortByIdentity(this.screenShareTracks);
    if (!pin) {
      if (main && this.videoTracks.some(({ identity }) => identity === main.identity))
        CallLayoutStore.setPinnedParticipant(main.identity);
    } else if (everybody.length > 0 && !everybody.some(({ identity }) => identity === pin)) {
      const mode = userOverride ? "grid" : this.automaticMode;
      runInAction(() => {
        CallLayoutStore.setPinnedParticipant(null);
        CallLayoutStore.setLayoutMode(mode);
      });
    } else if (!userOverride && screens[0] && !screens.some(({ identity }) => identity === pin)) {
      // An automatic pin moves from a participant without a screen share to one who shares a screen.
      CallLayoutStore.setPinnedParticipant(screens[0].identity);
    }
  }
})();
