import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { afterPaint } from "@/uikit/util/afterPaint";
import { ignoreCall } from "@/voice/calls/CallActionCreators";
import { IncomingCallContent } from "./IncomingCallContent";

/** Milliseconds. A finger that lands sooner was on its way to the page, such as to the composer, where Accept is now. */
const NOTICING_MS = 800;

export const IncomingCallSheet = observer(function IncomingCallSheet({ channel }: { channel: ChannelRecord }) {
  const shownAt = useRef(Number.POSITIVE_INFINITY);
  useEffect(
    () =>
      afterPaint(() => {
        shownAt.current = performance.now();
      }),
    [],
  );
  const isNoticed = (time: number) => time - shownAt.current > NOTICING_MS;

  return (
    <BottomSheet
      isOpen
      title={getChannelDisplayName(channel)}
      // Lower, its buttons would be out of view while it rings on.
      snapPoints={[0, 0.6, 0.9, 1]}
      initialSnap={1}
      surface="primary"
      isCall
      onClose={() => isNoticed(performance.now()) && ignoreCall(channel.id)}
    >
      <div onClickCapture={(event) => isNoticed(event.timeStamp) || event.stopPropagation()}>
        <IncomingCallContent channel={channel} />
      </div>
    </BottomSheet>
  );
});
