import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { PublicEnv } from "@/core/instance/PublicEnv";
import { DeveloperModeStore } from "@/core/settings/DeveloperModeStore";
import { getClientInfo, getClientInfoSync } from "@/core/shell/ClientInfo";
import { formatShortRelative } from "@/core/util/DateUtils";
import { VisuallyHidden } from "@/uikit/layout/VisuallyHidden";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import styles from "./ClientInfoPanel.module.css";
import { describeClient } from "./describeClient";
import { UpdateButton } from "./UpdateButton";

/** The build, browser and system, which a press copies, and the button for updates. */
export const ClientInfoPanel = observer(function ClientInfoPanel() {
  const [client, setClient] = useState(getClientInfoSync);
  useEffect(() => {
    let isGone = false;
    void getClientInfo().then((info) => isGone || setClient(info));
    return () => {
      isGone = true;
    };
  }, []);

  const { build, desktop, browser, system, summary } = describeClient(client);
  const deployedAgo = formatShortRelative(PublicEnv.PUBLIC_BUILD_TIMESTAMP * 1000);

  async function handleClick() {
    const isNewDeveloper = DeveloperModeStore.registerBuildTap();
    await copyToClipboard(summary);
    // After copying, because this toast replaces the one about the copy.
    if (isNewDeveloper) ToastStore.success(t`You are now a developer!`);
  }

  return (
    <div className={styles.panel}>
      <Tooltip text={() => t`Click to copy`}>
        <button type="button" className={styles.button} onClick={() => void handleClick()}>
          <VisuallyHidden>{t`Click to copy`}</VisuallyHidden>
          <span>{build}</span>
          {desktop && <span>{desktop}</span>}
          <span>{t`Deployed ${{ time: deployedAgo }}`}</span>
          <span>{browser}</span>
          <span>{system}</span>
        </button>
      </Tooltip>
      <UpdateButton />
    </div>
  );
});
