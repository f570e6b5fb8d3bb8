import { t } from "@lingui/core/macro";
import { RouterSync } from "@/router/RouterSync";
import { offerByNotice } from "../toasts/offerByNotice";
import { hasWrittenSince } from "./writing";

let latest: object | undefined;

/**
 * Call this before a request whose answer opens another channel or page. The returned function opens it by calling
 * `lead`, unless the user has since opened another channel or started another such request. If they have typed since,
 * `lead` is first offered in a notice: the rest of their text would otherwise go to other people.
 */
export function guardLateNavigation(): (lead: () => void) => void {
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
