import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { ignoreCall } from "@/voice/calls/CallActionCreators";
import styles from "./IncomingCall.module.css";
import { IncomingCallContent } from "./IncomingCallContent";

/** The height of the picture and all buttons. In a lower sheet, some of them would be out of view. */
const CONTENT_PX = 400;

export const IncomingCallSheet = observer(function IncomingCallSheet({ channel }: { channel: ChannelRecord }) {
  return (
    <BottomSheet
      isOpen
      title={getChannelDisplayName(channel)}
      snapPoints={[0, Math.min(Math.max(0.6, CONTENT_PX / window.innerHeight), 0.9), 1]}
      initialSnap={1}
      surface="primary"
      repeatsCoveredButtons
      showBackdrop={false}
      showCloseButton={false}
      containerClassName={styles.sheet}
      onClose={() => ignoreCall(channel.id)}
    >
      <IncomingCallContent channel={channel} />
    </BottomSheet>
  );
});
