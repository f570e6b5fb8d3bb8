import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { ignoreCall } from "@/voice/calls/CallActionCreators";
import { IncomingCallContent } from "./IncomingCallContent";

export const IncomingCallSheet = observer(function IncomingCallSheet({ channel }: { channel: ChannelRecord }) {
  return (
    <BottomSheet
      isOpen
      title={getChannelDisplayName(channel)}
      snapPoints={[0, 0.25, 0.6, 0.9, 1]}
      initialSnap={2}
      surface="primary"
      onClose={() => ignoreCall(channel.id)}
    >
      <IncomingCallContent channel={channel} />
    </BottomSheet>
  );
});
