import { Logger } from "../util/Logger";
import type { HttpResponse } from "./HttpClient";

/**
 * For a module of requests: each answers with the body of its response. A failure is written to the log with what was
 * tried, and goes on to the caller, who has the words for it.
 */
export function loggedRequests(module: string) {
  const log = new Logger(module);
  return async <Body>(attempt: string, request: Promise<HttpResponse<Body>>): Promise<Body> => {
    try {
      return (await request).body;
    } catch (error) {
      log.error(`Failed to ${attempt}:`, error);
      throw error;
    }
  };
}
