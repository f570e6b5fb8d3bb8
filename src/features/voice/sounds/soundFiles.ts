import { t } from "@lingui/core/macro";
import { useEffect, useState } from "react";
import { Logger } from "@/core/util/Logger";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { openFilePicker } from "@/uikit/util/openFilePicker";
import { AUDIO_FILE_TYPES, validateAudioFile } from "@/voice/sounds/CustomSoundsDB";

const log = new Logger("CustomSounds");

/** Lets the user choose a sound file. Returns it with its length in seconds, or shows an error if it can't be used. */
export async function chooseSoundFile(): Promise<{ file: File; duration: number } | undefined> {
  const [file] = await openFilePicker({ accept: AUDIO_FILE_TYPES.join(",") });
  if (!file) return undefined;
  const fault = validateAudioFile(file);
  const duration = fault ? null : await readDuration(file).catch(() => null);
  if (duration !== null) return { file, duration };
  ToastStore.error(fault ?? t`Failed to load audio file`);
}

/** Returns the duration in seconds. Decodes the file, because recordings often lack the duration in their metadata. */
async function readDuration(file: File): Promise<number> {
  return (await new OfflineAudioContext(1, 1, 48_000).decodeAudioData(await file.arrayBuffer())).duration;
}

/** Returns the stored sounds, and `change`, which awaits a write, reads the sounds again and shows a toast. */
export function useStoredSounds<Stored>(read: () => Promise<Stored>) {
  const [stored, setStored] = useState<Stored>();
  useEffect(() => {
    const load = () => void read().then(setStored, (error) => log.warn("Failed to load the custom sounds", error));
    load();
    // The user may have changed the sounds in another window.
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
