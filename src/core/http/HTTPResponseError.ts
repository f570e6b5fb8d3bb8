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
    // Without its ids, the same fault reads the same everywhere, and no id leaves with an error report.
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

/** How long the server wants to be left alone, in milliseconds; undefined for any other failure. */
export function getRateLimit(error: unknown): number | undefined {
  if (!(error instanceof HTTPResponseError) || error.status !== 429) return undefined;
  const seconds = Number((error.body as { retry_after?: unknown } | undefined)?.retry_after) || 0;
  return Math.max(100, seconds * 1000);
}

/** The server has said no, so sending the same again would not help. */
export const isRefusal = (error: unknown): error is HTTPResponseError =>
  error instanceof HTTPResponseError && error.status >= 400 && error.status < 429;
