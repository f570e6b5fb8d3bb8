import { t } from "@lingui/core/macro";
import { PushPinIcon } from "@phosphor-icons/react/dist/csr/PushPin";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ListPopout } from "@/uikit/popouts/ListPopout";
import { ChannelPinsContent } from "./ChannelPinsContent";

export const ChannelPinsPopout = observer(function ChannelPinsPopout({ channel }: { channel: ChannelRecord }) {
  return (
    <ListPopout
      header={
        <>
          <PushPinIcon size={20} weight="fill" aria-hidden="true" />
          <h2>{t`Pinned Messages`}</h2>
        </>
      }
    >
      <ChannelPinsContent channel={channel} />
    </ListPopout>
  );
});
