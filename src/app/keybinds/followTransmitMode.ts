import { reaction } from "mobx";
import { KEYBIND_KEY, KeybindStore, type TransmitMode } from "@/core/keybinds/KeybindStore";
import { AppStorage } from "@/core/storage/AppStorage";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";

/** On a reload, or a way back to the former channel, there seems to be no call for a moment. */
const MOMENT = 2000;

/** Without a call, a window goes by how the microphone was told to open last, in any window. */
export function followTransmitMode(): void {
  const isFree = () => MediaEngineFacade.channelId === null;
  function takeOver() {
    const { transmitMode } = AppStorage.getJSON<{ transmitMode?: TransmitMode }>(KEYBIND_KEY) ?? {};
    if (isFree() && transmitMode) KeybindStore.setTransmitMode(transmitMode);
  }
  addEventListener("storage", ({ key }) => key === KEYBIND_KEY && takeOver());
  reaction(isFree, takeOver, { delay: MOMENT });
}
