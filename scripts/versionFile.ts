import { spawnSync } from "node:child_process";
import type { Plugin } from "vite";

/**
 * Names the build, and emits `version.json`, which open pages poll to detect a newer one. Even a second build of the same
 * commit has other files, so the time is part of the name.
 */
export const versionFile = (): Plugin => {
  let env: Record<string, string>;
  return {
    name: "version-file",
    apply: "build",
    configResolved(config) {
      const time = String(Math.floor(Date.now() / 1000));
      // Empty outside a Git checkout.
      const commit = spawnSync("git", ["rev-parse", "--short", "HEAD"], { encoding: "utf8" }).stdout?.trim();
      const defaults = {
        PUBLIC_PROJECT_ENV: config.mode === "production" ? "stable" : "development",
        PUBLIC_BUILD_SHA: commit ? `${commit}-${time}` : time,
        PUBLIC_BUILD_TIMESTAMP: time,
      };
      env = Object.assign(config.env, { ...defaults, ...config.env });
    },
    generateBundle() {
      const version = { sha: env.PUBLIC_BUILD_SHA, buildNumber: Number(env.PUBLIC_BUILD_NUMBER ?? 0) };
      this.emitFile({ type: "asset", fileName: "version.json", source: JSON.stringify(version) });
    },
  };
};
