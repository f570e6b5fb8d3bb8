import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { showUserSettingsTab } from "@/open/settings";
import { UserStore } from "@/stores/users/UserStore";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { OrvaniteContent } from "./OrvaniteContent";

export const PremiumModal = observer(function PremiumModal({ defaultGiftMode }: { defaultGiftMode: boolean }) {
  const close = useCloseModal();
  const user = UserStore.currentUser;

  function showTab(tab: string) {
    close();
    showUserSettingsTab(tab);
  }

  return (
    <ModalRoot size="large">
      <ModalHeader title={t`Nembra Orvanite`} />
      <ModalContent>
        {user && <OrvaniteContent user={user} defaultGiftMode={defaultGiftMode} onShowTab={showTab} />}
      </ModalContent>
    </ModalRoot>
  );
});
