import { createHmac, randomBytes, timingSafeEqual } from "node:crypto";
import type { Id } from "../../../src/core/wire/common.ts";

const secret = randomBytes(32);

/** A token opens one channel's room to one voice connection, for as long as the connection is in that channel. */
export interface Grant {
  connectionId: string;
  channelId: Id;
}

const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString("base64url");
const sign = (text: string) => createHmac("sha256", secret).update(text).digest();

export function signToken(grant: Grant): string {
  const text = `${encode({ alg: "HS256", typ: "JWT" })}.${encode(grant)}`;
  return `${text}.${sign(text).toString("base64url")}`;
}

export function readToken(token: string): Grant | undefined {
  const [head, body = "", signature = ""] = token.split(".");
  const [given, expected] = [Buffer.from(signature, "base64url"), sign(`${head}.${body}`)];
  if (given.length !== expected.length || !timingSafeEqual(given, expected)) return undefined;
  return JSON.parse(Buffer.from(body, "base64url").toString());
}
