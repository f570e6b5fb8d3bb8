import { t } from "@lingui/core/macro";
import { ClockIcon } from "@phosphor-icons/react/dist/csr/Clock";
import { observer } from "mobx-react-lite";
import { useSlowmode } from "@/chat/composer/useSlowmode";
import { formatCountdown } from "@/core/util/formatDuration";
import type { Id } from "@/core/wire/common";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./SlowmodeIndicator.module.css";

/** Counts down the seconds until the user may send another message in a channel with slowmode. */
export const SlowmodeIndicator = observer(function SlowmodeIndicator({ channelId }: { channelId: Id }) {
  const { slowmodeRemaining } = useSlowmode(channelId);
  if (slowmodeRemaining <= 0) return null;
  return (
    <Tooltip text={t`You are in slowmode. Please wait before sending another message.`}>
      <span className={styles.indicator} role="timer">
        <ClockIcon size={12} weight="fill" aria-hidden="true" />
        {formatCountdown(Math.ceil(slowmodeRemaining / 1000))}
      </span>
    </Tooltip>
  );
});
