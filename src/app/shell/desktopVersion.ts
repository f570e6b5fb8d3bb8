import { PublicEnv } from "@/core/instance/PublicEnv";
import type { ClientInfo } from "@/core/shell/ClientInfo";

export const MIN_DESKTOP_VERSION = "1.2.2";

const parseVersion = (text: string): number[] =>
  text.split(/[.-]/).flatMap((piece) => piece.match(/^\d+/)?.map(Number) ?? []);

export function compareVersions(one: string, other: string): number {
  const [a, b] = [parseVersion(one), parseVersion(other)];
  for (let index = 0; index < Math.max(a.length, b.length); index++) {
    const difference = (a[index] ?? 0) - (b[index] ?? 0);
    if (difference) return Math.sign(difference);
  }
  return 0;
}

export function getDesktopDownloadUrl({ desktopChannel, desktopArch, desktopOS = "" }: ClientInfo): string {
  const site = PublicEnv.PUBLIC_WEBSITE_URL;
  const channel = desktopChannel === "canary" ? "canary" : "stable";
  const arch = desktopArch === "arm64" ? "arm64" : "x64";
  if (/^(win32|windows)$/i.test(desktopOS)) return `${site}/dl/desktop/${channel}/win32/${arch}/latest/setup`;
  return /^(darwin|macos|linux)$/i.test(desktopOS) ? `${site}/download#desktop` : `${site}/download`;
}
