import { t } from "@lingui/core/macro";
import { RouterSync } from "@/router/RouterSync";
import { offerByNotice } from "../toasts/offerByNotice";
import { hasWrittenSince } from "./writing";

let latest: object | undefined;

/**
 * To be called before a request whose answer leads somewhere. Returns what runs `lead` then, unless the user has gone
 * elsewhere or asked for something else. Whoever has written meanwhile gets a notice instead, as the rest of their sentence
 * would reach other people.
 */
export function beginWaiting(): (lead: () => void) => void {
  const start = performance.now();
  const { guildId, channelId } = RouterSync;
  const own = {};
  latest = own;
  return (lead) => {
    if (latest !== own || RouterSync.guildId !== guildId || RouterSync.channelId !== channelId) return;
    if (!hasWrittenSince(start)) lead();
    else
      void offerByNotice(t`What you asked for is ready. Press here to open it.`).then(
        (isPressed) => isPressed && lead(),
      );
  };
}
