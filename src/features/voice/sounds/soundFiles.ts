import { t } from "@lingui/core/macro";
import { useEffect, useState } from "react";
import { Logger } from "@/core/util/Logger";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { openFilePicker } from "@/uikit/util/openFilePicker";
import { AUDIO_FILE_TYPES, validateAudioFile } from "@/voice/sounds/CustomSoundsDB";

const log = new Logger("CustomSounds");

/** Lets the user choose a sound file, and tells its seconds. A file that won't do is explained, and gives nothing. */
export async function chooseSoundFile(): Promise<{ file: File; duration: number } | undefined> {
  const [file] = await openFilePicker({ accept: AUDIO_FILE_TYPES.join(",") });
  if (!file) return undefined;
  const fault = validateAudioFile(file);
  const duration = fault ? null : await readDuration(file).catch(() => null);
  if (duration !== null) return { file, duration };
  ToastStore.error(fault ?? t`Failed to load audio file`);
}

/** Decoded as the player will decode it; recordings often have no duration in their metadata. */
async function readDuration(file: File): Promise<number> {
  return (await new OfflineAudioContext(1, 1, 48_000).decodeAudioData(await file.arrayBuffer())).duration;
}

/** Reads the stored sounds at first and after each `change`, which tells the user how it went. */
export function useStoredSounds<Stored>(read: () => Promise<Stored>) {
  const [stored, setStored] = useState<Stored>();
  useEffect(() => {
    const load = () => void read().then(setStored, (error) => log.warn("Failed to load the custom sounds", error));
    load();
    // Whoever comes from another window may have changed them there.
    window.addEventListener("focus", load);
    return () => window.removeEventListener("focus", load);
  }, [read]);

  async function change(write: Promise<unknown>, success: string, failure: string): Promise<void> {
    try {
      await write;
      setStored(await read());
      ToastStore.success(success);
    } catch (error) {
      log.error(failure, error);
      ToastStore.error(failure);
    }
  }
  return [stored, change] as const;
}
