import { t } from "@lingui/core/macro";
import { PhoneIcon } from "@phosphor-icons/react/dist/csr/Phone";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { Button } from "@/uikit/buttons/Button";
import styles from "@/uikit/buttons/Delayed.module.css";
import { acceptCall, ignoreCall, leaveCall, rejectCall } from "@/voice/calls/CallActionCreators";
import type { CallControlsVariant } from "@/voice/calls/getChannelCallState";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { answerCall } from "../incoming/answerCall";

interface CallActionsProps {
  channelId: Id;
  variant: CallControlsVariant;
  fitContent?: boolean;
}

/** The buttons of a call that this window hasn't joined yet. */
export const CallActions = observer(function CallActions({ channelId, variant, fitContent = true }: CallActionsProps) {
  const common = { small: true, fitContent, fitContainer: !fitContent };
  const delayed = { ...common, className: styles.delayed };
  const phone = <PhoneIcon size={16} weight="fill" />;
  if (variant === "connecting")
    return (
      <>
        <Button {...common} variant="secondary" leftIcon={phone} disabled>{t`Connecting...`}</Button>
        <Button {...delayed} variant="danger-primary" onClick={leaveCall}>{t`Disconnect`}</Button>
      </>
    );
  if (variant !== "incoming" && variant !== "join") return null;
  return (
    <>
      <Button
        {...delayed}
        leftIcon={phone}
        onPointerEnter={MediaEngineFacade.preload}
        // "Join call" shows only in the call's conversation or sheet, so there is no page to open.
        onClick={() => void (variant === "join" ? acceptCall : answerCall)(channelId)}
      >
        {variant === "join" ? t`Join call` : t`Accept`}
      </Button>
      {variant === "incoming" && (
        <>
          <Button
            {...delayed}
            variant="danger-primary"
            leftIcon={<XIcon size={16} weight="bold" />}
            onClick={() => rejectCall(channelId)}
          >{t`Reject`}</Button>
          <Button {...delayed} variant="secondary" onClick={() => ignoreCall(channelId)}>{t`Ignore`}</Button>
        </>
      )}
    </>
  );
});
