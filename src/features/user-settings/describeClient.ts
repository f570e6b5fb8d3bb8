import { PublicEnv } from "@/core/instance/PublicEnv";
import type { ClientInfo } from "@/core/shell/ClientInfo";
import { isDesktopShell } from "@/core/shell/platformFlags";

export interface ClientDescription {
  /** This text and the next three are shown on a line each. */
  build: string;
  desktop: string | null;
  browser: string;
  system: string;
  /** All four in one line, for bug reports. */
  summary: string;
}

export function describeClient(client: ClientInfo, env = PublicEnv, isDesktop = isDesktopShell): ClientDescription {
  const hash = `(${env.PUBLIC_BUILD_SHA.slice(0, 7)})`;
  const number = env.PUBLIC_BUILD_NUMBER ? `build ${env.PUBLIC_BUILD_NUMBER} ` : "";
  const build = `${env.PUBLIC_PROJECT_ENV} ${number}${hash}`;

  const { desktopVersion, desktopChannel, browserName = "Unknown", osName = "Unknown" } = client;
  const browser = join(browserName, client.browserVersion);
  // Browsers on a Mac always report the same old macOS version.
  const osVersion = isDesktop || osName !== "macOS" ? client.osVersion : undefined;
  const arch = client.desktopArch ?? client.arch;
  const system = join(osName, osVersion, arch && `(${arch})`);

  const deployed = new Date(env.PUBLIC_BUILD_TIMESTAMP * 1000).toISOString().slice(0, 19).replace("T", " ");
  const shell = desktopVersion && desktopChannel ? `, desktop ${desktopChannel} ${desktopVersion}` : "";
  return {
    build,
    desktop: desktopVersion ? `Desktop ${desktopChannel ?? "stable"} ${desktopVersion}` : null,
    browser,
    system,
    summary: `${build}, ${deployed} UTC, ${browser}, ${system}${shell}`,
  };
}

const join = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(" ");
