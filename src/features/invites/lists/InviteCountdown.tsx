import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import styles from "./InviteList.module.css";
import { formatCountdown } from "./inviteLists";

export const InviteCountdown = observer(function InviteCountdown({ expiresAt }: { expiresAt: string }) {
  const [now, setNow] = useState(Date.now);
  const seconds = Math.floor((Date.parse(expiresAt) - now) / 1000);
  const isRunning = seconds > 0;

  useEffect(() => {
    if (!isRunning) return;
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, [isRunning]);

  return isRunning ? <span className={styles.mono}>{formatCountdown(seconds)}</span> : t`Expired`;
});
