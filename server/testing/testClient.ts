import { expect } from "vitest";
import { WebSocket } from "ws";
import * as Operation from "../../src/core/wire/operations.ts";

// biome-ignore lint/suspicious/noExplicitAny: answers are read field by field
export type Json = any;

/** Returns a function that sends a request with a user's token, and resolves with the status and the body. */
export const requester =
  (origin: string) =>
  async (token: string, method: string, path: string, body?: object, headers = {}): Promise<[number, Json]> => {
    const init = { method, headers: { authorization: token, ...headers }, ...(body && { body: JSON.stringify(body) }) };
    const answer = await fetch(`${origin}/api/v1${path}`, init);
    return [answer.status, answer.status === 204 ? undefined : await answer.json()];
  };

/** A gateway client that records what it receives. */
export async function connect(origin: string, hello: { op: number; d: object }) {
  const socket = new WebSocket(`${origin.replace("http", "ws")}/gateway?v=1&encoding=json&compress=none`);
  const heard: { op: number; t?: string; s?: number; d: Json }[] = [];
  socket.on("message", (data) => heard.push(JSON.parse(String(data))));
  const all = (name: string) => heard.filter(({ t }) => t === name).map(({ d }) => d);
  const first = async (name: string) => {
    await expect.poll(() => all(name).length).toBeGreaterThan(0);
    return all(name)[0];
  };
  const send = (op: number, d: object) => socket.send(JSON.stringify({ op, d }));
  await expect.poll(() => heard.length).toBe(1);
  send(hello.op, hello.d);
  return { heard, all, first, send };
}

export const identify = (token: string, more = {}) => ({
  op: Operation.IDENTIFY,
  d: { token, properties: {}, ...more },
});
