import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import type { ReactNode } from "react";
import { createRoot } from "react-dom/client";
import { HttpClient } from "@/core/http/HttpClient";
import { initI18n } from "@/core/i18n/i18n";
import { PublicEnv } from "@/core/instance/PublicEnv";
import { getDesktopBridge, isNativeMobile } from "@/core/shell/NativeUtils";
import { holdWorkerMessages } from "@/core/shell/workerMessages";
import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import { SessionManager } from "@/gateway/SessionManager";
import { setSessionHooksLoader } from "@/gateway/sessionHooks";
import { App } from "../App";
import { StartFailureScreen } from "../errors/StartFailureScreen";
import { silenceBenignErrors } from "../services/benignErrors";
import { interceptCaptcha } from "../services/captcha";
import { followKeyboardMode } from "../services/keyboardMode";
import { followPhoneLayout } from "../services/phoneLayout";
import { loadSignedIn } from "./loadSignedIn";

/** Renders the app. With a stored session the signed-in chunk loads in parallel. */
export async function startApp(): Promise<void> {
  const reporter =
    PublicEnv.PUBLIC_SENTRY_DSN || PublicEnv.PUBLIC_SENTRY_PROJECT_ID
      ? import("../errors/errorReporter").then(({ startErrorReporter }) => startErrorReporter())
      : null;
  function reportError(error: unknown) {
    console.error(error);
    void reporter?.then((report) => report(error));
  }
  const root = createRoot(document.getElementById("root")!, { onCaughtError: reportError });
  const showScreen = (screen: ReactNode) => root.render(<I18nProvider i18n={i18n}>{screen}</I18nProvider>);
  try {
    silenceBenignErrors();
    holdWorkerMessages();
    followKeyboardMode();
    followPhoneLayout();
    HttpClient.setInterceptors({ interceptResponse: interceptCaptcha });
    SessionManager.followOtherWindows();
    setSessionHooksLoader(async () => (await loadSignedIn()).sessionHooks);
    if (AuthenticationStore.isAuthenticated) void loadSignedIn();
    await initI18n();
    const isInShell = getDesktopBridge() !== null || isNativeMobile();
    const refusal = isInShell && (await (await import("../shell/startShell")).startShell());
    if (refusal) showScreen(refusal);
    else root.render(<App />);
  } catch (error) {
    reportError(new Error("Failed to bootstrap app", { cause: error }));
    showScreen(<StartFailureScreen error={error} />);
  }
}
