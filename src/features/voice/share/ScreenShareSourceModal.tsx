import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { DesktopSource } from "@/core/shell/DesktopBridge";
import { isMac } from "@/core/shell/NativeUtils";
import { Button } from "@/uikit/buttons/Button";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import styles from "./Share.module.css";

interface ScreenShareSourceModalProps {
  sources: readonly DesktopSource[];
  audioRequested: boolean;
  onSelect: (sourceId: string) => void;
}

export const ScreenShareSourceModal = observer(function ScreenShareSourceModal({
  sources,
  audioRequested,
  onSelect,
}: ScreenShareSourceModalProps) {
  const audioNote = isMac()
    ? t`Audio will be included with this screen share.`
    : t`System audio capture is not supported on this platform.`;
  return (
    <ModalRoot size="xlarge">
      <ModalHeader title={t`Select screen or window`} />
      <ModalContent>
        <p className={styles.hint}>{t`Pick the screen or window you want to share with the call.`}</p>
        <div className={styles.sources}>
          {sources.map(({ id, name, thumbnailDataUrl, display_id: displayId }) => (
            <button key={id} type="button" className={styles.source} onClick={() => onSelect(id)}>
              <img src={thumbnailDataUrl} alt={name} draggable={false} />
              <bdi>{name || t({ message: "Desktop", comment: "the whole screen, as something to share" })}</bdi>
              {displayId && <small className={styles.hint}>{t`Display ${displayId}`}</small>}
            </button>
          ))}
        </div>
        <p className={styles.hint}>{audioRequested ? audioNote : t`Audio is disabled for this share.`}</p>
      </ModalContent>
      <ModalFooter>
        <Button variant="secondary" onClick={useCloseModal()}>{t`Cancel`}</Button>
      </ModalFooter>
    </ModalRoot>
  );
});
