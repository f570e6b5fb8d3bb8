import { expect, test } from "vitest";
import { readBuildSettings } from "@/core/instance/PublicEnv";
import { describeClient } from "./describeClient";

const build = (settings: object) =>
  readBuildSettings({ PUBLIC_BUILD_SHA: "0123456789", PUBLIC_BUILD_TIMESTAMP: "1700000000", ...settings });

test.each([
  [
    "a browser on a Mac",
    { browserName: "Chrome", browserVersion: "140.0", osName: "macOS", osVersion: "10.15.7", arch: "arm64" },
    { PUBLIC_BUILD_NUMBER: "12", PUBLIC_PROJECT_ENV: "stable" },
    "stable build 12 (0123456), 2023-11-14 22:13:20 UTC, Chrome 140.0, macOS (arm64)",
  ],
  ["an unknown client", {}, {}, "development (0123456), 2023-11-14 22:13:20 UTC, Unknown, Unknown"],
])("%s is described in one line", (_, client, settings, summary) => {
  expect(describeClient(client, build(settings), false).summary).toBe(summary);
});

test("in the desktop shell, its version and the system's version are shown", () => {
  const client = { osName: "macOS", osVersion: "15.1", arch: "x64", desktopArch: "arm64", desktopVersion: "2.0" };
  const { desktop, system, summary } = describeClient(client, build({}), true);
  expect([desktop, system]).toEqual(["Desktop stable 2.0", "macOS 15.1 (arm64)"]);
  expect(summary).not.toContain("desktop");
  expect(describeClient({ ...client, desktopChannel: "canary" }, build({}), true).summary).toMatch(
    /, desktop canary 2\.0$/,
  );
});
