import { t } from "@lingui/core/macro";
import { PublicEnv } from "@/core/instance/PublicEnv";

// The desktop app serves a small API on the loopback address.

const PORTS = PublicEnv.PUBLIC_PROJECT_ENV === "canary" ? [21864, 21863] : [21863, 21864];
const TIMEOUT_MS = 2000;
const PORT_TRUSTED_MS = 5000;

interface Reply {
  success?: boolean;
  data?: unknown;
  error?: string;
}

let found: { port: number; at: number } | undefined;

/** Resolves with null after any failure, which is the usual case: most users don't run the desktop app. */
const requestLocalDesktopApp = (port: number, path: string, init?: RequestInit): Promise<Reply | null> =>
  fetch(`http://127.0.0.1:${port}${path}`, { ...init, signal: AbortSignal.timeout(TIMEOUT_MS) })
    .then((answer) => answer.json())
    .catch(() => null);

async function isHealthy(port: number): Promise<boolean> {
  const reply = await requestLocalDesktopApp(port, "/health");
  return reply?.success === true && Boolean(reply.data);
}

/** Resolves with the port of the desktop app, or with undefined if it isn't running. */
export async function probeLocalDesktopApp(): Promise<number | undefined> {
  const at = Date.now();
  const known = found;
  if (known && at - known.at < PORT_TRUSTED_MS && (await isHealthy(known.port))) return known.port;
  found = undefined;
  for (const port of PORTS) {
    if (!(await isHealthy(port))) continue;
    found = { port, at };
    return port;
  }
}

/** Asks the desktop app to open a page. Resolves with the reason if it didn't. */
export async function openInDesktopApp(path: string): Promise<string | undefined> {
  const port = await probeLocalDesktopApp();
  if (!port) return t`Desktop app not available`;
  const reply = await requestLocalDesktopApp(port, "/navigate", {
    method: "POST",
    headers: { "Content-Type": "application/json" },
    body: JSON.stringify({ method: "navigate", params: { path } }),
  });
  if (!reply) return t`Failed to communicate with desktop app`;
  if (reply.success !== true) return String(reply.error ?? t`Unknown error`) || t`Failed to open in desktop app`;
}
