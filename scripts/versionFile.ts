import type { Plugin } from "vite";

/** Emits `version.json`, which open pages poll to detect a newer build. */
export const versionFile = (): Plugin => {
  let env: Record<string, string>;
  return {
    name: "version-file",
    apply: "build",
    configResolved(config) {
      env = config.env;
    },
    generateBundle() {
      const version = { sha: env.PUBLIC_BUILD_SHA ?? "dev", buildNumber: Number(env.PUBLIC_BUILD_NUMBER ?? 0) };
      this.emitFile({ type: "asset", fileName: "version.json", source: JSON.stringify(version) });
    },
  };
};
