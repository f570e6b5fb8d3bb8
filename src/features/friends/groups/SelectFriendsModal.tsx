import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Button } from "@/uikit/buttons/Button";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { FriendSelector } from "./FriendSelector";
import styles from "./groups.module.css";
import { type CreateDMOptions, useCreateDM } from "./useCreateDM";

export const SelectFriendsModal = observer(function SelectFriendsModal(props: CreateDMOptions) {
  const close = useCloseModal();
  const { selector, countText, buttonText, isCreating, handleCreate } = useCreateDM(props);
  return (
    <ModalRoot size="small">
      <ModalHeader title={t`Select Friends`}>
        <p className={styles.count}>{countText}</p>
      </ModalHeader>
      <FriendSelector {...selector} />
      <ModalFooter>
        <Button small variant="secondary" onClick={close}>{t`Cancel`}</Button>
        <Button small submitting={isCreating} onClick={() => void handleCreate()}>
          {buttonText}
        </Button>
      </ModalFooter>
    </ModalRoot>
  );
});
