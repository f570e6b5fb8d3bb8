import { Plural, Trans } from "@lingui/react/macro";
import { when } from "mobx";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { Button } from "@/uikit/buttons/Button";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import styles from "./VoiceConnectionConfirmModal.module.css";

interface VoiceConnectionConfirmModalProps {
  /** A private call, not a voice channel. */
  isCall: boolean;
  /** Returns how many of the user's other devices are in the channel. */
  countOthers: () => number;
  onSwitchDevice: () => void;
  onJustJoin: () => void;
}

/** Opens before the user joins a channel in which they already are on another device. */
export const VoiceConnectionConfirmModal = observer(function VoiceConnectionConfirmModal({
  isCall,
  countOthers,
  onSwitchDevice,
  onJustJoin,
}: VoiceConnectionConfirmModalProps) {
  const close = useCloseModal();
  // Closes once the other devices have left the channel.
  useEffect(() => when(() => countOthers() === 0, close), [countOthers, close]);
  const existingConnectionsCount = Math.max(1, countOthers());
  const answer = (run: () => void) => () => {
    close();
    run();
  };

  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={<Trans>Voice Connection Confirmation</Trans>} hideCloseButton />
      <ModalContent>
        {isCall ? (
          <Trans>
            You're already in this call on{" "}
            <Plural value={existingConnectionsCount} one="# other device" other="# other devices" />. What would you
            like to do?
          </Trans>
        ) : (
          <Trans>
            You're already connected to this voice channel from{" "}
            <Plural value={existingConnectionsCount} one="# other device" other="# other devices" />. What would you
            like to do?
          </Trans>
        )}
      </ModalContent>
      <ModalFooter>
        <div className={styles.answers}>
          <Button onClick={answer(onSwitchDevice)}>
            <Trans>Switch to This Device</Trans>
          </Button>
          <Button variant="secondary" onClick={answer(onJustJoin)}>
            <Trans>Just Join (Keep Other Connections)</Trans>
          </Button>
          <Button variant="secondary" onClick={close}>
            <Trans>Do nothing, I don't want to join</Trans>
          </Button>
        </div>
      </ModalFooter>
    </ModalRoot>
  );
});
