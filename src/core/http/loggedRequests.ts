import { Logger } from "../util/Logger";
import type { HttpResponse } from "./HttpClient";
import { isAbortError } from "./httpTransport";

/** Returns a function that awaits a request and returns its body. Errors are logged, except aborts, and rethrown. */
export function loggedRequests(module: string) {
  const log = new Logger(module);
  return async <Body>(attempt: string, request: Promise<HttpResponse<Body>>): Promise<Body> => {
    try {
      return (await request).body;
    } catch (error) {
      if (!isAbortError(error)) log.error(`Failed to ${attempt}:`, error);
      throw error;
    }
  };
}
