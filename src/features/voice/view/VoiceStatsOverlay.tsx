import { t } from "@lingui/core/macro";
import { ChartBarIcon } from "@phosphor-icons/react/dist/csr/ChartBar";
import { observer } from "mobx-react-lite";
import { CloseButton } from "@/uikit/buttons/CloseButton";
import { useClosePopout } from "@/uikit/popouts/PopoutContext";
import { VoiceStats } from "./VoiceStats";
import styles from "./VoiceStats.module.css";

export const VoiceStatsOverlay = observer(function VoiceStatsOverlay() {
  return (
    <div className={styles.overlay}>
      <header className={styles.header}>
        <ChartBarIcon size={18} weight="fill" />
        <h3>{t`Connection Stats`}</h3>
        <CloseButton onClick={useClosePopout()} />
      </header>
      <VoiceStats />
    </div>
  );
});
