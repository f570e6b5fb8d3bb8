import { AppStorage } from "../storage/AppStorage";
import { KEYBIND_KEY, type TransmitMode } from "./KeybindStore";

/** How the microphone was told to open last, in any window: this one may have been away. */
export const getChosenTransmitMode = (): TransmitMode | undefined =>
  AppStorage.getJSON<{ transmitMode?: TransmitMode }>(KEYBIND_KEY)?.transmitMode;
