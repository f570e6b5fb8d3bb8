// Browsers repeat a POST by themselves when a kept-alive connection breaks, so a nonce creates one message only.
import type { Id } from "../../src/core/wire/common.ts";
import type { StoredChannel, StoredMessage } from "../state.ts";
import { isSparse } from "../testing/sparse.ts";

const KEPT_PER_CHANNEL = 200;

const recent = new WeakMap<StoredChannel, { nonce: string; message: StoredMessage }[]>();

export function rememberNonce(channel: StoredChannel, message: StoredMessage, nonce: string): void {
  recent.set(channel, [...(recent.get(channel) ?? []), { nonce, message }].slice(-KEPT_PER_CHANNEL));
}

export function findByNonce(
  channel: StoredChannel,
  authorId: Id,
  nonce: string | undefined,
): StoredMessage | undefined {
  if (isSparse(authorId)) return undefined;
  return recent.get(channel)?.find((sent) => sent.nonce === nonce && sent.message.authorId === authorId)?.message;
}
