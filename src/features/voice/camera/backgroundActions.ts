/*
 * Adds and removes custom camera backgrounds, which are kept in two places: the file in
 * `BackgroundImageDB`, and its id and date in the voice settings. A new file is stored before the
 * settings mention it, so a failed save leaves them unchanged. Database errors are logged and not
 * passed on to the caller.
 */
import { t } from "@lingui/core/macro";
import { Logger } from "@/core/util/Logger";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { BackgroundImageDB } from "@/voice/camera/BackgroundImageDB";
import { updateVoiceSettings, VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";

const log = new Logger("CameraBackgrounds");
/**
 * Used for the file picker and again for validation, because dropped files never pass through the
 * picker.
 */
export const BACKGROUND_TYPES = ["image/jpeg", "image/png", "image/gif", "image/webp", "video/mp4"];
/**
 * A file of exactly 10,485,760 bytes is still accepted.
 */
const MAX_BYTES = 10 * 1024 * 1024;

export const getMaxBackgrounds = (): number => (VoiceSettingsStore.hasPremium ? 15 : 1);

/** Returns whether a background can be added, or shows an error. Without premium, a new one replaces the old one. */
export function hasRoomForBackground(): boolean {
  const maxBackgroundImages = getMaxBackgrounds();
  // With premium, 14 stored backgrounds leave room and 15 don't.
  if (!VoiceSettingsStore.hasPremium || VoiceSettingsStore.backgroundImages.length < maxBackgroundImages) return true;
  ToastStore.error(
    t`You've reached the maximum of ${maxBackgroundImages} backgrounds. Remove one to add a new background.`,
  );
  return false;
}

function validateBackgroundFile({ type, size }: File): string | undefined {
  if (!BACKGROUND_TYPES.includes(type)) return t`Unsupported file format. Please use JPG, PNG, GIF, WebP, or MP4.`;
  return size > MAX_BYTES ? t`Background image is too large. Please choose a file smaller than 10MB.` : undefined;
}

/** Stores the file and selects it. Shows the result in a toast, and returns false on a failure. */
export async function addBackground(file: File): Promise<boolean> {
  const fault = validateBackgroundFile(file);
  if (fault) ToastStore.error(fault);
  // A faulty file skips the second check, so only one error is shown.
  if (fault || !hasRoomForBackground()) return false;
  // The random part tells apart files added in the same millisecond. `slice` drops the leading
  // "0.".
  const image = { id: `${Date.now()}-${Math.random().toString(36).slice(2, 9)}`, createdAt: Date.now() };
  try {
    await BackgroundImageDB.put(image, file);
  } catch (error) {
    log.error("Failed to save background image", error);
    ToastStore.error(t`Failed to upload background image. Please try again.`);
    return false;
  }
  // Read after the file is saved, so changes made in the meantime aren't overwritten.
  const { hasPremium, backgroundImages } = VoiceSettingsStore;
  // Without premium, only the newest background shows. The others are kept for when the user has premium again.
  const shown = backgroundImages.toSorted((one, other) => other.createdAt - one.createdAt).slice(0, 1);
  const replaced = hasPremium ? [] : shown;
  // Without premium and with backgrounds from times 1, 2 and 3, the one from 3 is replaced, and
  // the new list holds 1, 2 and the new one.
  const kept = backgroundImages.filter((one) => !replaced.includes(one));
  updateVoiceSettings({ backgroundImages: [...kept, image], backgroundImageId: image.id });
  // The settings no longer refer to these files, so a failed deletion is only logged and the
  // upload still counts as successful.
  for (const { id } of replaced)
    BackgroundImageDB.delete(id).catch((error) => log.warn("Failed to delete background image", error));
  ToastStore.success(
    replaced.length > 0 ? t`Background image replaced successfully.` : t`Background image uploaded successfully.`,
  );
  return true;
}

export async function removeBackground(id: string): Promise<void> {
  try {
    // The file goes first: if that fails, the entry stays in the list and the user can try again.
    await BackgroundImageDB.delete(id);
    updateVoiceSettings({ backgroundImages: VoiceSettingsStore.backgroundImages.filter((image) => image.id !== id) });
    ToastStore.success(t`Background image removed.`);
  } catch (error) {
    log.error("Failed to delete background image", error);
    ToastStore.error(t`Failed to remove background image. Please try again.`);
  }
}
