import { observer } from "mobx-react-lite";
import { isNativeMobile } from "@/core/shell/NativeUtils";
import { onDemand } from "@/uikit/util/onDemand";
import { getRingingChannelIds } from "@/voice/calls/getChannelCallState";
import { mockCall } from "@/voice/calls/mockCall";

const IncomingCallManager = onDemand(() => import("./IncomingCallManager"));

/** Loads the ringing when a call rings. The phone shell always needs it, for its notifications. */
export const IncomingCallSlot = observer(function IncomingCallSlot() {
  return (
    (isNativeMobile() || getRingingChannelIds().length > 0 || mockCall.get() || IncomingCallManager.isLoaded()) && (
      <IncomingCallManager />
    )
  );
});
