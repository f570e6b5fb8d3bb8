/*
 * Fills a modal with a long title, a select and a long body, and lets its footer open an alert on
 * top. Both footer buttons open the same alert; one leaves the modal as it is, the other closes it
 * once the alert's promise is fulfilled.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Button } from "@/uikit/buttons/Button";
import { openAlert } from "@/uikit/modals/dialogs";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { Select } from "@/uikit/select/Select";
import styles from "./Gallery.module.css";
import { LONG_TEXT } from "./samples";

/** A sample dialog whose content is too long for the screen, and which opens other overlays. */
export const GalleryModal = observer(function GalleryModal() {
  const close = useCloseModal();
  // Local to the modal, so the choice starts at "everybody" again each time it mounts.
  const [readers, setReaders] = useState("everybody");
  const options = [
    { value: "everybody", label: t`Everybody` },
    { value: "nobody", label: t`Nobody` },
  ];
  // Returns the promise from openAlert, which the second button chains on. Calling close without
  // waiting for it would take this modal away while the alert is still being shown.
  const tell = () => openAlert({ title: t`Above it`, message: t`This one closes by itself alone.` });

  return (
    <ModalRoot>
      <ModalHeader title={LONG_TEXT} />
      <ModalContent className={styles.stack}>
        <Select label={t`Who reads it`} options={options} value={readers} onChange={setReaders} />
        <p>{`${LONG_TEXT}. `.repeat(30)}</p>
      </ModalContent>
      <ModalFooter>
        <Button small variant="secondary" onClick={() => void tell()}>
          {t`Tell and stay`}
        </Button>
        <Button small onClick={() => void tell().then(close)}>
          {t`Tell and close`}
        </Button>
      </ModalFooter>
    </ModalRoot>
  );
});
