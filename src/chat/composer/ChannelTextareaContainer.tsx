import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { canAttachFiles } from "@/stores/channels/canAttachFiles";
import { getWritingBarrier } from "@/stores/channels/getWritingBarrier";
import { ChannelTextarea } from "./ChannelTextarea";

/** A channel's composer, limited to what the user may do there. */
export const ChannelTextareaContainer = observer(function ChannelTextareaContainer(props: { channel: ChannelRecord }) {
  const { channel } = props;
  const disabled = getWritingBarrier(channel) !== undefined;
  return (
    <ChannelTextarea channel={channel} disabled={disabled} canAttachFiles={!disabled && canAttachFiles(channel)} />
  );
});
