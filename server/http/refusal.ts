import type { ApiError } from "../../src/core/wire/common.ts";

/** A route throws this to refuse a request. It becomes the error response. */
export class Refusal extends Error {
  readonly status: number;
  readonly body: ApiError & Record<string, unknown>;

  constructor(status: number, code: string, message: string, more: Record<string, unknown> = {}) {
    super(message);
    this.status = status;
    this.body = { code, message, ...more };
  }
}

export const badField = (path: string, message: string): Refusal =>
  new Refusal(400, "INVALID_FORM_BODY", "Some fields need another look.", { errors: [{ path, message }] });

export const notFound = (what = "This"): Refusal =>
  new Refusal(404, "NOT_FOUND", `${what} doesn't exist, or you can't see it.`);

export const forbidden = (): Refusal =>
  new Refusal(403, "MISSING_PERMISSIONS", "You don't have the permission to do this.");

export const unclaimed = (): Refusal =>
  new Refusal(400, "UNCLAIMED_ACCOUNT_RESTRICTED", "Claim your account with an e-mail address first.");

export const unauthorized = (): Refusal =>
  new Refusal(401, "UNAUTHORIZED", "You are not signed in any more. Please sign in again.");
