import { createServer, type IncomingHttpHeaders } from "node:http";
import type { AddressInfo } from "node:net";
import { onTestFinished, vi } from "vitest";
import { HttpClient } from "./http/HttpClient";
import { PublicEnv } from "./instance/PublicEnv";
import { RuntimeConfigStore } from "./instance/RuntimeConfigStore";

interface Answer {
  status: number;
  headers?: Record<string, string>;
  body?: unknown;
}

/** A scripted HTTP server: gives the prepared answers in turn, then 200, and records the requests. */
export async function serve(...answers: Answer[]) {
  const received: { method: string; url: string; headers: IncomingHttpHeaders; body: string }[] = [];
  const server = createServer(async (request, response) => {
    let text = "";
    for await (const chunk of request) text += chunk;
    received.push({ method: request.method!, url: request.url!, headers: request.headers, body: text });
    const { status, headers, body } = answers.shift() ?? { status: 200 };
    response.writeHead(status, { "content-type": "application/json", ...headers });
    response.end(body === undefined ? "" : JSON.stringify(body));
  });
  await new Promise<void>((listening) => server.listen(0, listening));
  onTestFinished(() => {
    server.closeAllConnections();
    server.close();
    restoreBaseUrl();
  });
  return { origin: `http://localhost:${(server.address() as AddressInfo).port}`, received };
}

/** Simulates the page's `localStorage` for one test. */
export function stubLocalStorage(entries: Record<string, string> = {}): void {
  const storage: Record<string, string> = Object.create({
    getItem: (key: string) => storage[key] ?? null,
    setItem: (key: string, value: string) => Object.assign(storage, { [key]: value }),
    removeItem: (key: string) => delete storage[key],
  });
  vi.stubGlobal("localStorage", Object.assign(storage, entries));
  onTestFinished(() => void vi.unstubAllGlobals());
}

/** Restores the base URL of `HttpClient`, which all tests share, after a test has changed it. */
export const restoreBaseUrl = () =>
  HttpClient.setBaseUrl(RuntimeConfigStore.apiEndpoint || PublicEnv.PUBLIC_BOOTSTRAP_API_ENDPOINT);
