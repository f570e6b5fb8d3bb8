import { isValidSnowflake } from "@/core/api/snowflake";

export type DeepLinkTarget =
  { type: "invite" | "gift"; code: string; preferLogin: boolean } | { type: "user"; userId: string };

const CODE = /^[a-z0-9-]{2,32}$/i;

/** Reads `nembra://invite/CODE`, `…/gift/CODE` and `…/users/ID`, also without the scheme. */
export function parseDeepLink(text: string): DeepLinkTarget | null {
  const [, path = "", query = ""] = /^(?:(?:nembra|sorvik):\/\/)?([^?#]*)([^#]*)/i.exec(text) ?? [];
  const [kind, value = "", extra] = path.split("/").filter(Boolean);
  // The value becomes part of request paths, so it must be valid.
  if (kind === "users") return isValidSnowflake(value) ? { type: "user", userId: value } : null;
  if ((kind !== "invite" && kind !== "gift") || !CODE.test(value)) return null;
  return { type: kind, code: value, preferLogin: extra === "login" || /login=1|action=login/.test(query) };
}
