import type { HttpResponse } from "./HttpClient";

type ErrorResponse = Pick<HttpResponse, "status" | "body" | "text" | "headers">;

/** A request that the server refused. `body` holds the API's own error: its code, message and so on. */
export class HTTPResponseError extends Error {
  override readonly name = "HTTPResponseError";
  readonly ok = false;
  readonly method: string;
  readonly url: string;
  readonly status: number;
  readonly body: unknown;
  readonly text: string | undefined;
  readonly headers: Record<string, string>;

  constructor(method: string, url: string, response: ErrorResponse) {
    // Ids are masked, so that equal errors have equal messages and error reports contain no ids.
    super(`${method.toUpperCase()} ${url.replace(/\d+/g, "xxx")} [${response.status}]`);
    this.method = method;
    this.url = url;
    this.status = response.status;
    this.body = response.body;
    this.text = response.text;
    this.headers = response.headers;
  }
}

/** The API's code for a refusal, such as "MAX_FAVORITE_MEMES". */
export function getApiErrorCode(error: unknown): string | undefined {
  const code = error instanceof HTTPResponseError && (error.body as { code?: unknown } | null | undefined)?.code;
  return typeof code === "string" ? code : undefined;
}

/** Returns how many milliseconds to wait after a 429 response; undefined for any other error. */
export function getRateLimit(error: unknown): number | undefined {
  if (!(error instanceof HTTPResponseError) || error.status !== 429) return undefined;
  const seconds = Number((error.body as { retry_after?: unknown } | undefined)?.retry_after) || 0;
  return Math.max(100, seconds * 1000);
}

/** Whether the server rejected the request itself, so that repeating it would not help. */
export const isRefusal = (error: unknown): error is HTTPResponseError =>
  error instanceof HTTPResponseError && error.status >= 400 && error.status < 429;
