import { t } from "@lingui/core/macro";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";

/** Shown if the server couldn't be reached: the link may still be valid. */
export const LookupFailure = observer(function LookupFailure({ onRetry }: { onRetry: () => void }) {
  return (
    <StatusSlate
      Icon={WarningCircleIcon}
      title={t`This link couldn't be checked`}
      description={t`Check your connection and try again.`}
      actions={[{ text: t`Retry`, onClick: onRetry }]}
    />
  );
});
