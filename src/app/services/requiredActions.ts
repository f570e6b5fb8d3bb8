import { reaction } from "mobx";
import { openRequiredActionModal, REQUIRED_ACTIONS_KEY } from "@/open/security";
import { UserStore } from "@/stores/users/UserStore";
import { LayerManager } from "@/uikit/layers/LayerManager";
import { ModalStore } from "@/uikit/modals/ModalStore";

/** Covers the app for as long as the server demands a verification. */
export function followRequiredActions(): () => void {
  return reaction(
    () => [Boolean(UserStore.currentUser?.requiredActions), ModalStore.hasModal(REQUIRED_ACTIONS_KEY)],
    ([isRequired, isOpen]) => {
      if (!isRequired && isOpen) ModalStore.pop(REQUIRED_ACTIONS_KEY);
      if (!isRequired || isOpen) return;
      LayerManager.closeAll();
      if (ModalStore.hasModalOpen) ModalStore.popAll();
      void openRequiredActionModal();
    },
    { fireImmediately: true },
  );
}
