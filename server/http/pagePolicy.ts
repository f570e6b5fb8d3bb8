import { readFileSync } from "node:fs";

/** The hosts that the local platform adds to the Content-Security-Policy of a release. */
const HOSTS = {
  "script-src": "https://js.hcaptcha.com https://challenges.cloudflare.com",
  // Where invite pages look for the desktop app.
  "connect-src": "http://127.0.0.1:21863 http://127.0.0.1:21864",
};
const FRAMES = "http://*.localhost:* https://*.hcaptcha.com https://challenges.cloudflare.com";

/** The headers that the README recommends for the pages of a release, with the local platform's hosts. */
export function readPageHeaders(): Map<string, string> {
  const readme = readFileSync("README.md", "utf8");
  const read = (name: string) => new RegExp(`^${name}: (.+)$`, "m").exec(readme)![1]!;
  let policy = `${read("Content-Security-Policy")}; frame-src ${FRAMES}`;
  for (const [name, hosts] of Object.entries(HOSTS)) policy = policy.replace(`${name} `, `${name} ${hosts} `);
  return new Map([
    ["Content-Security-Policy", policy],
    ["Cross-Origin-Opener-Policy", read("Cross-Origin-Opener-Policy")],
  ]);
}
