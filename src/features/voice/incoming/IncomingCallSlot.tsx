import { observer } from "mobx-react-lite";
import { isNativeMobile } from "@/core/shell/NativeUtils";
import { deferred } from "@/uikit/util/deferred";
import { getRingingChannelIds } from "@/voice/calls/getChannelCallState";
import { mockCall } from "@/voice/calls/mockCall";

const IncomingCallManager = deferred(() => import("./IncomingCallManager"));

/** Shows incoming calls. The phone shell always needs the manager, for its notifications. */
export const IncomingCallSlot = observer(function IncomingCallSlot() {
  return (
    (isNativeMobile() || getRingingChannelIds().length > 0 || mockCall.get() || IncomingCallManager.isLoaded()) && (
      <IncomingCallManager />
    )
  );
});
