import { lazyDatabase } from "@/core/storage/lazyDatabase";
import type { BackgroundImage } from "../settings/VoiceSettingsStore";

const STORE = "backgroundImages";
const run = lazyDatabase("NembraBackgroundImages", 1, { [STORE]: { keyPath: "id" } });

/** The files of the user's own camera backgrounds. `VoiceSettingsStore.backgroundImages` has their ids. */
export const BackgroundImageDB = {
  get: async (id: string) => (await run<{ blob: Blob } | undefined>(STORE, "readonly", (store) => store.get(id)))?.blob,
  put: (image: BackgroundImage, blob: Blob) => run(STORE, "readwrite", (store) => store.put({ ...image, blob })),
  delete: (id: string) => run(STORE, "readwrite", (store) => store.delete(id)),
};
