import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import type { ReactNode } from "react";
import { createRoot } from "react-dom/client";
import { HttpClient } from "@/core/http/HttpClient";
import { initI18n } from "@/core/i18n/i18n";
import { detectPlatform, getDesktopBridge, isNativeMobile } from "@/core/shell/NativeUtils";
import { holdWorkerMessages } from "@/core/shell/workerMessages";
import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import { SessionManager } from "@/gateway/SessionManager";
import { setSessionHooksLoader } from "@/gateway/sessionHooks";
import { App } from "../App";
import { loadErrorReporter } from "../errors/loadErrorReporter";
import { StartFailureScreen } from "../errors/StartFailureScreen";
import { silenceBenignErrors } from "../services/benignErrors";
import { interceptCaptcha } from "../services/captcha";
import { followKeyboardMode } from "../services/keyboardMode";
import { followPhoneLayout } from "../services/phoneLayout";
import { loadSignedIn } from "./loadSignedIn";

function connectStoredSession(): void {
  if (AuthenticationStore.isAuthenticated) void import("./connectEarly").then(({ connectEarly }) => connectEarly());
}

/** Renders the app. With a stored session the signed-in chunk loads in parallel. */
export async function startApp(): Promise<void> {
  silenceBenignErrors();
  const report = loadErrorReporter();
  function reportError(error: unknown) {
    console.error(error);
    report(error);
  }
  const root = createRoot(document.getElementById("root")!, { onCaughtError: reportError });
  const showScreen = (screen: ReactNode) => root.render(<I18nProvider i18n={i18n}>{screen}</I18nProvider>);
  try {
    // Back may show a page that the browser has kept. It has lost its locks and missed what other windows have stored.
    addEventListener("pageshow", ({ persisted }) => persisted && location.reload());
    // `followPlatformClasses` corrects these for a shell or a developer option.
    document.documentElement.classList.add("platform-web", `platform-${detectPlatform()}`);
    holdWorkerMessages();
    followKeyboardMode();
    followPhoneLayout();
    HttpClient.setInterceptors({ interceptResponse: interceptCaptcha });
    SessionManager.followOtherWindows();
    setSessionHooksLoader(async () => {
      const { sessionHooks, startViews } = await loadSignedIn();
      // If READY has arrived already, the page would be drawn without these views, and jump when they load.
      await startViews;
      return sessionHooks;
    });
    const isInShell = getDesktopBridge() !== null || isNativeMobile();
    // In a shell, the session connects only after `startShell`, which refuses a shell that is too old.
    if (!isInShell) connectStoredSession();
    if (AuthenticationStore.isAuthenticated) void loadSignedIn();
    await initI18n();
    const refusal = isInShell && (await (await import("../shell/startShell")).startShell());
    if (refusal) return showScreen(refusal);
    if (isInShell) connectStoredSession();
    root.render(<App />);
  } catch (error) {
    reportError(new Error("Failed to bootstrap app", { cause: error }));
    showScreen(<StartFailureScreen error={error} />);
  }
}
