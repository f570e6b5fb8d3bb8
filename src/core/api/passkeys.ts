import { getPage } from "../shell/environment";
import { getDesktopBridge } from "../shell/NativeUtils";

export const isBrowserAble = () => getPage()?.PublicKeyCredential !== undefined;

/** Whether the shell or the browser supports passkeys. */
export const arePasskeysSupported = (): boolean =>
  getDesktopBridge()?.passkeyIsSupported !== undefined || isBrowserAble();

/** Cancelling the browser's prompt is not an error. */
export const isPasskeyDismissal = (error: unknown): boolean =>
  error instanceof DOMException && (error.name === "NotAllowedError" || error.name === "AbortError");
