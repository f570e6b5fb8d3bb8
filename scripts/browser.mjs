// Finds and configures the browser for the tests, the benchmarks and the budget.
import { existsSync } from "node:fs";
import { delimiter, join } from "node:path";
import { chromium } from "@playwright/test";

// The headless shell comes first, because it adds the least to what is measured.
const PROGRAMS = ["chromium-headless-shell", "chromium", "chromium-browser", "google-chrome"];

// Chromium reads only the last --disable-features, so Playwright's own choices are repeated here.
const DISABLED_FEATURES = [
  // These start two hidden renderers for every context, which take 40 % of the tests' processor time.
  "WebUIOmniboxPopup,WebUIOmniboxAimPopup,SpareRendererForSitePerProcess",
  "AvoidUnnecessaryBeforeUnloadCheckSync,DestroyProfileOnBrowserClose,HttpsUpgrades,HttpsFirstBalancedModeAutoEnable",
  "LensOverlay,MediaRouter,PaintHolding,SuppressFullscreenFromUnfocusedView,ThirdPartyStoragePartitioning",
  "AvoidCorsURLLoaderRestartOnRedirect,OptimizationHints,NetworkTimeServiceQuerying,AimEnabled,PreconnectToSearch",
];

/** Returns the program named by `CHROMIUM`, a browser of the system, or the one that Playwright has downloaded. */
export function findBrowser({ isFull = false } = {}) {
  const folders = (process.env.PATH ?? "").split(delimiter);
  const paths = PROGRAMS.slice(isFull ? 1 : 0).flatMap((program) => folders.map((folder) => join(folder, program)));
  return process.env.CHROMIUM ?? [...paths, chromium.executablePath()].find((path) => existsSync(path));
}

/** `isFull` excludes the headless shell, which lacks the notifications and pushes that the tests need. */
export const getLaunchOptions = ({ isFull = false } = {}) => {
  // With RenderDocument, a window of the full browser that is closed while its page is loading never finishes closing.
  // The benchmarks keep this feature, because users have it and a reload is faster without it.
  const disabledFeatures = isFull ? [...DISABLED_FEATURES, "RenderDocument"] : DISABLED_FEATURES;
  return {
    executablePath: findBrowser({ isFull }),
    args: [
      "--use-fake-device-for-media-stream",
      "--use-fake-ui-for-media-stream",
      `--disable-features=${disabledFeatures.join()}`,
    ],
  };
};
