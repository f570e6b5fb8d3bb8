import { reaction } from "mobx";
import { getChosenTransmitMode } from "@/core/keybinds/getChosenTransmitMode";
import { KEYBIND_KEY, KeybindStore } from "@/core/keybinds/KeybindStore";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";

/** On a reload, or a way back to the former channel, there seems to be no call for a moment. */
const MOMENT = 2000;

/**
 * Without a call, a window goes by how the microphone was told to open last, in any window. Begins once a call that a
 * reload has interrupted is on again.
 */
export function followTransmitMode(): void {
  const isFree = () => MediaEngineFacade.channelId === null;
  function takeOver() {
    const mode = getChosenTransmitMode();
    if (isFree() && mode) KeybindStore.setTransmitMode(mode);
  }
  takeOver();
  addEventListener("storage", ({ key }) => key === KEYBIND_KEY && takeOver());
  reaction(isFree, takeOver, { delay: MOMENT });
}
