import { observer } from "mobx-react-lite";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { useParams } from "@/router/RouterProvider";
import { onDemand } from "@/uikit/util/onDemand";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";

const PhoneCallBar = onDemand(() => import("./PhoneCallBar"));

/** Phones have no voice panel: a bar stands above every page but the call's own. */
export const PhoneCallBarSlot = observer(function PhoneCallBarSlot() {
  const { channelId: openChannelId } = useParams();
  const { channelId } = MediaEngineFacade;
  return MobileLayoutStore.enabled && channelId && channelId !== openChannelId ? <PhoneCallBar /> : null;
});
