import { reaction } from "mobx";
import { KEYBIND_KEY, KeybindStore, type TransmitMode } from "@/core/keybinds/KeybindStore";
import { AppStorage, parseJSON } from "@/core/storage/AppStorage";
import { WindowStore } from "@/core/window/WindowStore";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";

interface StoredChoice {
  transmitMode?: TransmitMode;
  changed?: readonly string[];
}

/**
 * No window may open the microphone of another one's call, but whoever closes it means that of any window. Without a
 * call, a window goes by what was chosen last in any of them.
 */
export function followTransmitMode(): void {
  addEventListener("storage", ({ key, newValue }) => {
    const entry = key === KEYBIND_KEY && parseJSON<StoredChoice>(newValue);
    if (entry && entry.transmitMode === "push_to_talk" && entry.changed?.includes("transmitMode"))
      KeybindStore.setTransmitMode(entry.transmitMode);
  });
  reaction(
    () => WindowStore.focused && MediaEngineFacade.channelId === null,
    (isFree) => {
      const { transmitMode } = AppStorage.getJSON<StoredChoice>(KEYBIND_KEY) ?? {};
      if (isFree && transmitMode) KeybindStore.setTransmitMode(transmitMode);
    },
  );
}
