import type { Context, MiddlewareHandler } from "hono";
import type { Id } from "../../src/core/wire/common.ts";
import { findLogin } from "../auth/logins.ts";

/** A planned fault: the next matching requests are delayed, then fail if there is a status. */
export interface Fault {
  /** The user whose requests are affected. For requests without a login, their e-mail address. */
  user_id: Id;
  method: string;
  /** Below `/api/v1`. */
  path: string;
  delay?: number;
  status?: number;
  body?: object;
  times?: number;
  /** The request takes effect, and only its response is replaced, as if a proxy had timed out. */
  isApplied?: boolean;
}

const faults: Fault[] = [];

export function plan(fault: Fault): void {
  faults.push({ times: 1, ...fault });
}

export const applyFaults: MiddlewareHandler = async (c, next) => {
  if (faults.length === 0) return next();
  const who = findLogin(c.req.header("authorization") ?? "")?.userId ?? (await emailIn(c));
  const path = c.req.path.replace(/^\/api\/v\d+/, "");
  const fault = faults.find((one) => one.user_id === who && one.method === c.req.method && one.path === path);
  if (!fault) return next();
  fault.times!--;
  if (fault.times! <= 0) faults.splice(faults.indexOf(fault), 1);
  if (fault.delay) await new Promise((done) => setTimeout(done, fault.delay));
  if (!fault.status) return next();
  const body = { code: "PLANNED_FAULT", message: "This didn't work. Please try again.", ...fault.body };
  if (fault.isApplied) await next();
  c.res = c.json(body, fault.status as 400);
};

async function emailIn(c: Context): Promise<unknown> {
  if (c.req.method !== "POST") return undefined;
  try {
    return JSON.parse(await c.req.text()).email;
  } catch {
    return undefined;
  }
}
