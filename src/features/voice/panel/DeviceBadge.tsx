import { t } from "@lingui/core/macro";
import { DesktopIcon } from "@phosphor-icons/react/dist/csr/Desktop";
import { DeviceMobileIcon } from "@phosphor-icons/react/dist/csr/DeviceMobile";
import { observer } from "mobx-react-lite";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import type { PanelConnection } from "./PanelConnection";
import styles from "./VoicePanel.module.css";

/** Shows the kind of this device. The tooltip has the connection's id, which differs for each of the user's devices. */
export const DeviceBadge = observer(function DeviceBadge({ connection }: { connection: PanelConnection }) {
  const { connectionId, isMobile } = connection;
  if (!connectionId) return null;
  return (
    <Tooltip text={connectionId}>
      <span className={styles.detail}>
        {isMobile ? <DeviceMobileIcon size={14} /> : <DesktopIcon size={14} />}
        <span>{t`This device`}</span>
      </span>
    </Tooltip>
  );
});
