import { getPage } from "../shell/environment";
import { getDesktopBridge } from "../shell/NativeUtils";

export const hasBrowserPasskeySupport = () => getPage()?.PublicKeyCredential !== undefined;

/** Whether the shell or the browser supports passkeys. */
export const arePasskeysSupported = (): boolean =>
  getDesktopBridge()?.passkeyIsSupported !== undefined || hasBrowserPasskeySupport();

/** Whether the passkey prompt was cancelled, which is not an error. */
export const isPasskeyDismissal = (error: unknown): boolean =>
  error instanceof Error && (error.name === "NotAllowedError" || error.name === "AbortError");
