import { useLingui } from "@lingui/react/macro";
import { ClockIcon } from "@phosphor-icons/react/dist/csr/Clock";
import { observer } from "mobx-react-lite";
import { useSlowmode } from "@/chat/composer/useSlowmode";
import type { Id } from "@/core/wire/common";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./SlowmodeIndicator.module.css";

/** Counts down to the next message in a slow channel. */
export const SlowmodeIndicator = observer(function SlowmodeIndicator({ channelId }: { channelId: Id }) {
  const { t } = useLingui();
  const { slowmodeRemaining } = useSlowmode(channelId);
  if (slowmodeRemaining <= 0) return null;
  return (
    <Tooltip text={t`You are in slowmode. Please wait before sending another message.`}>
      <span className={styles.indicator} role="timer">
        <ClockIcon size={12} weight="fill" aria-hidden="true" />
        {formatCountdown(slowmodeRemaining)}
      </span>
    </Tooltip>
  );
});

/** "01:05", with the hours before it when there are any. */
function formatCountdown(milliseconds: number): string {
  const seconds = Math.ceil(milliseconds / 1000);
  const parts = [Math.floor(seconds / 3600), Math.floor((seconds % 3600) / 60), seconds % 60];
  return parts
    .slice(parts[0] ? 0 : 1)
    .map((part) => String(part).padStart(2, "0"))
    .join(":");
}
