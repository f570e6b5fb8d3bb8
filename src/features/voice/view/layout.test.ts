import { afterEach, beforeEach, expect, test } from "vitest";
import { CallLayoutStore } from "@/voice/settings/CallLayoutStore";
import { updateVoiceSettings } from "@/voice/settings/VoiceSettingsStore";
import { VoiceParticipantManager, type VoiceParticipantSnapshot } from "@/voice/state/VoiceParticipantManager";
import { getTrackKey, VoiceCallLayoutModel } from "./VoiceCallLayoutModel";
import { chooseVideoGrid } from "./videoGrid";

test.each([
  [1000, 400, 1, [711.1, 1, 1]],
  [400, 1000, 1, [400, 1, 1]],
  [1000, 700, 2, [611.6, 1, 2]],
  [844, 210, 2, [373.3, 2, 1]],
  [1200, 700, 3, [594, 2, 2]],
  [1920, 1080, 13, [464, 4, 4]],
  [0, 0, 2, [0, 1, 1]],
  [800, 600, 0, [0, 1, 1]],
])("a box of %i × %i with %i tiles has the tile width, columns and rows %j", (width, height, count, expected) => {
  const { tileWidth, cols, rows } = chooseVideoGrid(width, height, count);
  expect([Number(tileWidth.toFixed(1)), cols, rows]).toEqual(expected);
});

function put(identity: string, changes: Partial<VoiceParticipantSnapshot> = {}): void {
  VoiceParticipantManager.upsertParticipant({
    identity,
    userId: null,
    connectionId: null,
    name: identity,
    isLocal: false,
    connectionQuality: "good",
    isMicrophoneEnabled: true,
    isCameraEnabled: false,
    isScreenShareEnabled: false,
    cameraTrack: null,
    screenShareTrack: null,
    ...changes,
  });
}
const main = () => (VoiceCallLayoutModel.focusMainTrack ? getTrackKey(VoiceCallLayoutModel.focusMainTrack) : "grid");

let stop: () => void;
beforeEach(() => {
  for (const identity of ["a", "b", "c"]) put(identity);
  stop = VoiceCallLayoutModel.follow();
});
afterEach(() => {
  stop();
  VoiceParticipantManager.reset();
  CallLayoutStore.reset();
});

test("a screen share becomes the main tile, stays so when another begins, and isn't pinned after its end", () => {
  put("c", { isScreenShareEnabled: true });
  put("b", { isScreenShareEnabled: true });
  expect(main()).toBe("c-screen_share");
  put("c");
  expect(main()).toBe("b-screen_share");
  put("c", { isScreenShareEnabled: true });
  expect(main()).toBe("b-screen_share");
  VoiceParticipantManager.removeParticipant("b");
  expect(main()).toBe("c-screen_share");
  put("c");
  put("b", { isScreenShareEnabled: true });
  expect(main()).toBe("b-screen_share");
  put("b");
  expect(main()).toBe("grid");
  put("a", { isScreenShareEnabled: true });
  expect(main()).toBe("a-screen_share");
});

test("with more than twelve participants, the focus layout replaces the grid", () => {
  for (let count = 4; count <= 12; count++) put(`guest${count}`);
  expect(main()).toBe("grid");
  put("late");
  expect(main()).toBe("a-camera");
});

test("the user's pin wins over screen shares, and ends when its participant leaves", () => {
  CallLayoutStore.toggleFocus("b");
  put("a", { isScreenShareEnabled: true });
  expect(main()).toBe("b-camera");
  put("b", { isScreenShareEnabled: true });
  expect(main()).toBe("b-screen_share");
  put("a");
  put("b");
  expect(main()).toBe("b-camera");
  VoiceParticipantManager.removeParticipant("b");
  expect(main()).toBe("grid");
});

test("participants without video are hidden only if another one has video", () => {
  updateVoiceSettings({ showNonVideoParticipants: false });
  expect(VoiceCallLayoutModel.gridTracks).toHaveLength(3);
  put("b", { isCameraEnabled: true });
  expect(VoiceCallLayoutModel.gridTracks.map(getTrackKey)).toEqual(["b-camera"]);
  updateVoiceSettings({ showNonVideoParticipants: true });
});
