import { expect, test, vi } from "vitest";
import { applyBackground } from "./applyBackground";

test("the effect fails where the browser would send noise, instead of showing that to the others", async () => {
  const getImageData = () => ({ data: [200, 30, 90, 255] });
  vi.stubGlobal(
    "OffscreenCanvas",
    class {
      getContext = () => ({ getImageData });
    },
  );
  const starting = applyBackground({} as MediaStreamTrack, "blur", 30, new AbortController().signal);
  await expect(starting).rejects.toThrow("noise");
});
