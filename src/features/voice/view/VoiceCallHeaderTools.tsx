import { t } from "@lingui/core/macro";
import { ChartBarIcon } from "@phosphor-icons/react/dist/csr/ChartBar";
import { CornersInIcon } from "@phosphor-icons/react/dist/csr/CornersIn";
import { CornersOutIcon } from "@phosphor-icons/react/dist/csr/CornersOut";
import { PhoneIcon } from "@phosphor-icons/react/dist/csr/Phone";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { WindowStore } from "@/core/window/WindowStore";
import type { Id } from "@/core/wire/common";
import { openCallSheet } from "@/open/voice";
import { ChannelHeaderIcon } from "@/uikit/buttons/ChannelHeaderIcon";
import { popout } from "@/uikit/popouts/opener";
import { PopoutStore } from "@/uikit/popouts/PopoutStore";
import { sheet } from "@/uikit/sheets/opener";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import styles from "./VoiceCallView.module.css";

const openStatsPopout = popout(() => import("./VoiceStatsOverlay"), { key: "voice-stats", position: "bottom-end" });
const openStatsSheet = sheet(() => import("./VoiceStatsSheet"));

/** The buttons of the channel header above the call view. */
export const VoiceCallHeaderTools = observer(function VoiceCallHeaderTools({ channelId }: { channelId: Id }) {
  const isPhone = MobileLayoutStore.enabled;
  const isFullscreen = WindowStore.isFullscreen(document.documentElement);
  const hasStats = PopoutStore.isOpen("voice-stats");
  useEffect(() => () => PopoutStore.close("voice-stats"), []);

  return (
    <>
      {MediaEngineFacade.connecting && (
        <span role="status" className={styles.connectionState}>
          {MediaEngineFacade.room ? t`Reconnecting...` : t`Connecting...`}
        </span>
      )}
      {MediaEngineFacade.room && (
        <>
          <ChannelHeaderIcon
            icon={ChartBarIcon}
            label={t`Connection Stats`}
            isSelected={hasStats}
            aria-expanded={hasStats}
            onClick={(event) => void (isPhone ? openStatsSheet({}) : openStatsPopout(event.currentTarget))}
          />
          {isPhone && (
            <ChannelHeaderIcon
              icon={PhoneIcon}
              label={t`View call controls`}
              onClick={() => void openCallSheet({ channelId })}
            />
          )}
          {document.fullscreenEnabled && (
            <ChannelHeaderIcon
              icon={isFullscreen ? CornersInIcon : CornersOutIcon}
              label={isFullscreen ? t`Exit Fullscreen` : t`Fullscreen`}
              // Shows the whole page, so that menus and dialogs stay visible. The call view then covers the rest.
              onClick={() => WindowStore.toggleFullscreen(document.documentElement)}
            />
          )}
        </>
      )}
    </>
  );
});
