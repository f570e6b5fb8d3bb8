import type { KnipConfig } from "knip";

// A trailing "!" marks the product itself: `knip --production` finds what only tests still use.
export default {
  ignoreBinaries: ["firefox-esr"],
  entry: [
    "src/{main,gallery}.tsx!",
    "src/{early,sw/index}.ts!",
    "server/{main,plugin}.ts!",
    "scripts/{budget.mjs,emoji.ts,sounds.ts}",
    "scripts/bench/{*.ts,bare/main.tsx}",
  ],
  project: [
    "{src,server}/**/*.{ts,tsx,css}!",
    "{scripts,e2e}/**/*.{ts,tsx,mjs}",
    "!src/**/{testing,fixtures}.{ts,tsx}!",
    "!server/testing/{mutations,startPlatform,testClient}.ts!",
  ],
  compilers: { css: (text: string) => [...text.matchAll(/(?<=@)import[^;]+/g)].join("\n") },
  // The build scripts read the files of these packages without importing them.
  ignoreDependencies: ["@twemoji/svg", "emojibase-data"],
  // A function that its own file uses may be exported for a test.
  ignoreExportsUsedInFile: process.argv.includes("--production"),
} satisfies KnipConfig;
