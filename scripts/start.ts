// Serves a build with the local platform. It builds only when a source or a build setting has changed.
import { createHash } from "node:crypto";
import { existsSync, globSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { enableCompileCache } from "node:module";

// Called before the imports below, because compiling them takes most of the time of later starts.
enableCompileCache("node_modules/.cache/compiled");
const { build, loadEnv, preview } = await import("vite");
const { platform } = await import("../server/plugin.ts");
const { compressedAssets } = await import("./compressedAssets.ts");

// Not `dist/`: a build made meanwhile must not change the files of an open page.
const outDir = "node_modules/.cache/served-pages";
// Unlike a release, this mode has the local stand-in for the /ai service.
const mode = "development";
const stampFile = `${outDir}/.sources`;
const SOURCES = ["{src,locales,public,scripts}/**/*.*", "*.{html,ts,json}"];

const files = globSync(SOURCES)
  .sort()
  .map((file) => {
    const { size, mtimeMs } = statSync(file);
    return [file, size, mtimeMs];
  });
const stamp = createHash("sha256")
  .update(JSON.stringify([files, loadEnv(mode, ".", "PUBLIC_")]))
  .digest("hex");

if (!existsSync(stampFile) || readFileSync(stampFile, "utf8") !== stamp) {
  console.log("Building…");
  await build({ mode, logLevel: "warn", build: { outDir, emptyOutDir: true, reportCompressedSize: false } });
  writeFileSync(stampFile, stamp);
}

// Without the config file, whose build plugins take longer to load than all the rest.
const server = await preview({
  configFile: false,
  build: { outDir },
  preview: { port: Number(process.env.PORT ?? 5900), strictPort: true },
  plugins: [platform(), compressedAssets()],
});
server.printUrls();
