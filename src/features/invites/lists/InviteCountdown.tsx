import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { formatCountdown } from "@/core/util/formatDuration";
import { useSecondsUntil } from "@/uikit/hooks/useSecondsUntil";
import styles from "./InviteList.module.css";

export const InviteCountdown = observer(function InviteCountdown({ expiresAt }: { expiresAt: string }) {
  const seconds = useSecondsUntil(Date.parse(expiresAt));
  return seconds > 0 ? (
    <span className={styles.mono}>{formatCountdown(seconds, 3)}</span>
  ) : (
    t({ message: "Expired", context: "invite" })
  );
});
