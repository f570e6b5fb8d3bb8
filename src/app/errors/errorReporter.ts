import { captureException, type ErrorEvent, type EventHint, type Exception, init, setUser } from "@sentry/browser";
import { autorun } from "mobx";
import { PublicEnv } from "@/core/instance/PublicEnv";
import { currentUserId } from "@/core/window/currentUserId";
import { DeviceAccounts } from "@/gateway/DeviceAccounts";
import { SessionManager } from "@/gateway/SessionManager";

/** Failures of the network, not of the program. */
const UNREPORTED_ERRORS = new Set(["HTTPResponseError", "TimeoutError"]);
const QUOTING_ERRORS = new Set(["SyntaxError", "HTTPResponseError", "UnhandledRejection"]);
/** URL queries and fragments may contain tokens from e-mails, and paths may contain invite and gift codes. */
const URL_SECRETS = /(https?:\/\/[^\s"\\?#]*)[?#][^\s"\\]*/g;
const CODES = /\/(invites?|gifts?)\/[\w-]+/g;

export function getReporterAddress(env: typeof PublicEnv, origin: string): string | null {
  const { PUBLIC_SENTRY_DSN: dsn, PUBLIC_SENTRY_PROJECT_ID: project, PUBLIC_SENTRY_PUBLIC_KEY: key } = env;
  if (dsn) return dsn;
  if (!project || !key) return null;
  const path = [env.PUBLIC_SENTRY_PROXY_PATH, project].map((part) => part.replace(/^\/+|\/+$/g, ""));
  const url = new URL(`/${path.join("/")}`, origin);
  url.username = key;
  return url.href;
}

/**
 * Removes an error's text if it may quote private input. `HTTPResponseError` isn't reported itself, but it may be the
 * cause of a reported error.
 */
function withoutInput(exception: Exception): Exception {
  return QUOTING_ERRORS.has(exception.type ?? "") ? { ...exception, value: "[removed]" } : exception;
}

export function filterEvent(event: ErrorEvent, { originalException: error }: EventHint): ErrorEvent | null {
  if (error instanceof Error && UNREPORTED_ERRORS.has(error.name)) return null;
  // `extra` contains whole thrown objects, which may be private messages.
  const exception = event.exception && { values: event.exception.values?.map(withoutInput) };
  let text = JSON.stringify({ ...event, exception, extra: undefined });
  text = text.replace(URL_SECRETS, "$1").replace(CODES, "/$1/-");
  for (const token of [SessionManager.token, ...DeviceAccounts.all.map((account) => account.token)]) {
    if (token) text = text.replaceAll(token, "[token]");
  }
  return JSON.parse(text);
}

/** Starts the reporter if an address is configured. Returns a function that reports an error the program has caught. */
export function startErrorReporter(): (error: unknown) => void {
  const dsn = getReporterAddress(PublicEnv, location.origin);
  if (!dsn) return () => {};
  init({
    dsn,
    environment: PublicEnv.PUBLIC_PROJECT_ENV,
    release: PublicEnv.PUBLIC_BUILD_SHA,
    // Breadcrumbs would contain log lines and the labels of clicked elements.
    maxBreadcrumbs: 0,
    // This integration would report each visit with the user's ID, even without an error.
    integrations: (defaults) => defaults.filter(({ name }) => name !== "BrowserSession"),
    dataCollection: { cookies: false, httpBodies: [], urlQueryParams: false },
    beforeSend: filterEvent,
  });
  autorun(() => {
    const id = currentUserId.get();
    const { username, email } = DeviceAccounts.get(id)?.userData ?? {};
    setUser(id ? { id, username, email } : null);
  });
  // A thrown string or object may be a private message.
  return (error) => void captureException(error instanceof Error ? error : new Error("A non-error was thrown"));
}
