// @vitest-environment happy-dom
import { afterEach, expect, test } from "vitest";
import { AccessibilityStore } from "../settings/AccessibilityStore";
import { MobileLayoutStore } from "./MobileLayoutStore";

type TestWindow = { happyDOM: { setViewport(size: { width: number }): void } };
const setWidth = (width: number) => (window as unknown as TestWindow).happyDOM.setViewport({ width });

afterEach(() => setWidth(1024));

test("between the two width thresholds the layout stays as it is", () => {
  const seen = [700, 639, 700, 767, 768].map((width) => {
    setWidth(width);
    return MobileLayoutStore.enabled;
  });
  expect(seen).toEqual([false, true, true, true, false]);
});

test.each([
  [
    { zoomLevel: 3, saturationFactor: -1, messageGutter: 250, ttsRate: 0 },
    { zoomLevel: 2, saturationFactor: 0, messageGutter: 200, ttsRate: 0.1 },
  ],
  [
    { themeGradientStyle: "neon", openRouterModel: "  ", reducedMotionOverride: null },
    { themeGradientStyle: "default", openRouterModel: "openai/gpt-4o-mini", reducedMotionOverride: true },
  ],
  [
    { customThemeCss: null, openRouterApiKey: "" },
    { customThemeCss: null, openRouterApiKey: "" },
  ],
  [{ openRouterModel: " a/b " }, { openRouterModel: "a/b" }],
])("preferences stay within their bounds: %j", (patch, expected) => {
  AccessibilityStore.updateSettings({ customThemeCss: "b {}", openRouterApiKey: "key", reducedMotionOverride: true });
  AccessibilityStore.updateSettings(patch as never);
  expect(AccessibilityStore).toMatchObject(expected);
});
