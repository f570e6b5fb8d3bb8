import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { createRoot } from "react-dom/client";
import { initI18n } from "@/core/i18n/i18n";
import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import { SessionManager } from "@/gateway/SessionManager";
import { setSessionHooksLoader } from "@/gateway/sessionHooks";
import { App } from "../App";
import { StartFailureScreen } from "../errors/StartFailureScreen";
import { silenceBenignErrors } from "../services/benignErrors";
import { followKeyboardMode } from "../services/keyboardMode";
import { followPhoneLayout } from "../services/phoneLayout";
import { loadSignedIn } from "./loadSignedIn";

/** Renders the app. With a stored session the signed-in chunk loads in parallel. */
export async function startApp(): Promise<void> {
  const root = createRoot(document.getElementById("root")!);
  try {
    silenceBenignErrors();
    followKeyboardMode();
    followPhoneLayout();
    SessionManager.followOtherWindows();
    setSessionHooksLoader(async () => (await loadSignedIn()).sessionHooks);
    if (AuthenticationStore.isAuthenticated) void loadSignedIn();
    await initI18n();
    root.render(<App />);
  } catch (error) {
    console.error("Failed to bootstrap app:", error);
    root.render(
      <I18nProvider i18n={i18n}>
        <StartFailureScreen error={error} />
      </I18nProvider>,
    );
  }
}
