import { modal } from "@/uikit/modals/opener";

export const REQUIRED_ACTIONS_KEY = "required-actions";

export const openCaptchaModal = modal(() => import("@/features/security/captcha/CaptchaModal"));
export const openPhoneAddModal = modal(() => import("@/features/security/phone/PhoneAddModal"), { key: "add-phone" });
export const openRequiredActionModal = modal(() => import("@/features/security/required/RequiredActionModal"), {
  key: ({ mock }) => (mock ? "required-actions-mock" : REQUIRED_ACTIONS_KEY),
});
export const openRequiredActionMock = () => openRequiredActionModal({ mock: true });
