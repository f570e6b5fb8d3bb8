import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { ProfilePreview } from "../card/ProfilePreview";
import { CustomStatusFields } from "./CustomStatusFields";
import styles from "./CustomStatusModal.module.css";

import { useCustomStatusEditor } from "./useCustomStatusEditor";

const A_DAY = 1440;

/** The dialog for setting the custom status, with a preview of the user's profile. */
export const CustomStatusModal = observer(function CustomStatusModal() {
  const close = useCloseModal();
  const editor = useCustomStatusEditor({ clearAfter: A_DAY, onSaved: close });
  const user = UserStore.currentUser;

  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={t`Set your status`} />
      <form
        className={styles.form}
        onSubmit={(event) => {
          event.preventDefault();
          void editor.save();
        }}
      >
        <ModalContent className={styles.content}>
          {user && (
            <div className={styles.preview}>
              <ProfilePreview
                user={user}
                previewCustomStatus={editor.status}
                showMembershipInfo={false}
                showMessageButton={false}
                showPreviewLabel={false}
              />
            </div>
          )}
          <CustomStatusFields editor={editor} />
        </ModalContent>
        <ModalFooter>
          <Button small variant="secondary" onClick={close}>
            <Trans>Cancel</Trans>
          </Button>
          <Button small type="submit" submitting={editor.isSaving}>
            <Trans>Save</Trans>
          </Button>
        </ModalFooter>
      </form>
    </ModalRoot>
  );
});
