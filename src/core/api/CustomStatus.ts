import { serverNow } from "../util/serverClock";
import type { CustomStatus as ApiCustomStatus } from "../wire/users";

export interface CustomStatus {
  readonly text: string | null;
  /** ISO 8601 */
  readonly expiresAt: string | null;
  readonly emojiId: string | null;
  readonly emojiName: string | null;
  readonly emojiAnimated: boolean | null;
}

const MAX_LENGTH = 128;

/** Normalizes a status; an empty or expired one becomes null. */
export function normalizeCustomStatus(candidate: Partial<CustomStatus> | null | undefined): CustomStatus | null {
  if (!candidate) return null;
  const text = candidate.text?.trim().slice(0, MAX_LENGTH) || null;
  const emojiId = candidate.emojiId?.trim() || null;
  const emojiName = candidate.emojiName?.trim() || null;
  const expiresAt = candidate.expiresAt ?? null;
  if (!text && !emojiId && !emojiName) return null;
  if (expiresAt && Date.parse(expiresAt) <= serverNow()) return null;
  return { text, expiresAt, emojiId, emojiName, emojiAnimated: candidate.emojiAnimated ?? null };
}

export function customStatusFromApi(status: Partial<ApiCustomStatus> | null | undefined): CustomStatus | null {
  return normalizeCustomStatus(
    status && {
      text: status.text,
      expiresAt: status.expires_at,
      emojiId: status.emoji_id,
      emojiName: status.emoji_name,
      emojiAnimated: status.emoji_animated,
    },
  );
}
