import { reaction } from "mobx";
import { openRequiredActionModal, REQUIRED_ACTIONS_KEY } from "@/open/security";
import { UserStore } from "@/stores/users/UserStore";
import { LayerManager } from "@/uikit/layers/LayerManager";
import { ModalStore } from "@/uikit/modals/ModalStore";

/** Covers the app for as long as the server demands a verification. */
export function followRequiredActions(): () => void {
  return reaction(
    () => [Boolean(UserStore.currentUser?.requiredActions), ModalStore.hasModal(REQUIRED_ACTIONS_KEY)],
    ([isRequired, isOpen], before) => {
      if (!isRequired && isOpen) ModalStore.pop(REQUIRED_ACTIONS_KEY);
      if (!isRequired || isOpen) return;
      // Closes the other overlays only once for each demand, because closing them runs this reaction again.
      const isOpening = before?.[0] && !before[1];
      if (!isOpening) {
        LayerManager.closeAll();
        ModalStore.popAll();
      }
      void openRequiredActionModal();
    },
    { fireImmediately: true },
  );
}
