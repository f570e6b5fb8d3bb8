import { msg, t } from "@lingui/core/macro";
import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import { observer } from "mobx-react-lite";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { confirmLogout } from "@/open/account";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { ModalScreenReaderLabel } from "@/uikit/modals/ModalScreenReaderLabel";
import shared from "../Security.module.css";
import styles from "./RequiredAction.module.css";
import { RequiredActionSteps } from "./RequiredActionSteps";
import { getRequiredActionMode } from "./requiredActionMode";

const VERIFY = {
  email: {
    title: msg`Email Verification Required`,
    text: msg`We've detected suspicious activity on your account. Please verify your email address to continue using Nembra.`,
  },
  phone: {
    title: msg`Phone Verification Required`,
    text: msg`We've detected suspicious activity on your account. Please verify your phone number to continue using Nembra.`,
  },
  email_or_phone: {
    title: msg`Account Verification Required`,
    text: msg`We've detected suspicious activity on your account. Please verify your email address or phone number to continue using Nembra.`,
  },
};

const REVERIFY = {
  email: {
    title: msg`Email Re-Verification Required`,
    text: msg`We've detected suspicious activity on your account. Please reverify your email address to continue using Nembra.`,
  },
  phone: {
    title: msg`Phone Re-Verification Required`,
    text: msg`We've detected suspicious activity on your account. Please reverify your phone number to continue using Nembra.`,
  },
  email_or_phone: {
    title: msg`Email or Phone Re-Verification Required`,
    text: msg`We've detected suspicious activity on your account. Please reverify your email address or phone number to continue using Nembra.`,
  },
};

/** Asks for a verification that the server requires. Without `mock`, the user can only verify or log out. */
export const RequiredActionModal = observer(function RequiredActionModal({ mock = false }: { mock?: boolean }) {
  const close = useCloseModal();
  const actions = UserStore.currentUser?.requiredActions ?? [];
  const mode = mock ? DeveloperOptionsStore.mockRequiredActionsMode : getRequiredActionMode(actions);
  const { title, text } = (mock && DeveloperOptionsStore.mockRequiredActionsReverify ? REVERIFY : VERIFY)[mode];
  return (
    <ModalRoot size="small" centered onClose={mock ? close : () => {}} backdropSlot={<div className={styles.cover} />}>
      <ModalScreenReaderLabel text={t`Account Verification Required`} />
      <ModalContent>
        <div className={shared.stack}>
          <header className={styles.header}>
            <WarningIcon size={40} weight="fill" aria-hidden />
            <h2>{t(title)}</h2>
            <p className={shared.text}>{t(text)}</p>
          </header>
          <RequiredActionSteps key={actions.join()} mode={mode} mock={mock} />
        </div>
      </ModalContent>
      <ModalFooter>
        <Button small variant="secondary" onClick={mock ? close : () => void confirmLogout()}>
          {mock ? t`Dismiss` : t`Log Out`}
        </Button>
      </ModalFooter>
    </ModalRoot>
  );
});
