export interface UserAgentInfo {
  browserName?: string;
  browserVersion?: string;
  osName?: string;
  osVersion?: string;
}

// The order matters: the user agent of Edge also contains "Chrome", and that of Chrome also "Safari".
const BROWSERS: readonly [string, RegExp][] = [
  ["Edge", /Edg(?:e|A|iOS)?\/([\d.]+)/],
  ["Opera", /(?:OPR|OPT|Opera)\/([\d.]+)/],
  ["Samsung Internet", /SamsungBrowser\/([\d.]+)/],
  ["Firefox", /(?:Firefox|FxiOS)\/([\d.]+)/],
  ["Chrome", /(?:Chrome|CriOS)\/([\d.]+)/],
  ["Safari", /Version\/([\d.]+).* Safari/],
];
const SYSTEMS: readonly [string, RegExp][] = [
  ["Windows", /Windows NT ([\d.]+)/],
  ["iOS", /(?:iPhone|iPad|iPod).* OS ([\d_]+)/],
  ["macOS", /Mac OS X ([\d_.]+)/],
  ["Android", /Android ([\d.]+)/],
  ["Chrome OS", /CrOS \S+ ([\d.]+)/],
  ["Linux", /Linux()/],
];
const WINDOWS_RELEASES: Readonly<Record<string, string>> = { "6.1": "7", "6.2": "8", "6.3": "8.1", "10.0": "10" };

function findFirst(text: string, table: readonly [string, RegExp][]): [name?: string, version?: string] {
  for (const [name, pattern] of table) {
    const match = pattern.exec(text);
    if (match) return [name, match[1]?.replaceAll("_", ".") || undefined];
  }
  return [];
}

/** Reads the browser and the system from a user agent. */
export function parseUserAgent(userAgent: string): UserAgentInfo {
  const [browserName, browserVersion] = findFirst(userAgent, BROWSERS);
  const [osName, version] = findFirst(userAgent, SYSTEMS);
  const osVersion = osName === "Windows" ? WINDOWS_RELEASES[version ?? ""] : version;
  return { browserName, browserVersion, osName, osVersion };
}
