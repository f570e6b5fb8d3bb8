/*
 * Renders buttons that each run one action at once: on the gateway socket passed in, on the voice
 * code, or by opening a dialog. The plain ones come from a list of names and functions. Bulk
 * deletion and the crash are written out after it, because they use the danger variant.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { Logger } from "@/core/util/Logger";
import type { Gateway } from "@/gateway/Gateway";
import { openClaimAccountModal } from "@/open/account";
import { openCaptchaModal } from "@/open/security";
import { Button } from "@/uikit/buttons/Button";
import { FatalError } from "@/uikit/layout/ErrorBoundary";
import { openConfirm } from "@/uikit/modals/dialogs";
import { modal } from "@/uikit/modals/opener";
import { NewDeviceMonitoringStore } from "@/voice/devices/NewDeviceMonitoringStore";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import styles from "../Developer.module.css";

const log = new Logger("DeveloperOptions");

/**
 * The import sits inside a function, so the dialog isn't a static dependency that loads along with
 * this module.
 */
const openKeyboardModeIntro = modal(() => import("@/uikit/focus/KeyboardModeIntroModal"));

const openTestCaptcha = () =>
  openCaptchaModal({
    closeOnVerify: false,
    // The answer is ignored and only the type is logged, so solving the captcha here has no
    // further effect.
    onVerify: (_answer, type) => log.debug("Captcha solved in Developer Options", type),
    onCancel: () => log.debug("Captcha cancelled in Developer Options"),
  });

/**
 * The request is sent only by the primary button of the dialog. The deletion is real, as the
 * description says, in spite of `test` in the path.
 */
const confirmBulkDelete = () =>
  openConfirm({
    title: t`Delete all your messages?`,
    description: t`This is a real deletion: within a minute, every message that you have sent is permanently deleted.`,
    primaryText: t`Delete`,
    onPrimary: () => HttpClient.post(`${Endpoints.bulkMessageDeletion}/test`),
  });

export const DeveloperTools = observer(function DeveloperTools({ socket }: { socket: Gateway }) {
  const [isCrashRequested, setIsCrashRequested] = useState(false);
  // React error boundaries don't catch errors thrown in click handlers. The button therefore only
  // sets the state, and the error is thrown by the render that follows.
  if (isCrashRequested) throw new FatalError("Crash requested in the developer tools");

  // The translated name is also the React key, so two tools must not share a name in any language.
  const tools: [string, () => unknown][] = [
    [t`Reset Socket`, () => socket.reset()],
    [t`Disconnect Socket`, () => socket.simulateNetworkDisconnect()],
    [t`Force Move to AFK Channel`, () => MediaEngineFacade.moveToAfkChannel()],
    [t`Show New Device Modal`, () => NewDeviceMonitoringStore.showTestModal()],
    [t`Open Captcha Modal`, openTestCaptcha],
    [t`Show Keyboard Mode Intro`, openKeyboardModeIntro],
    [t`Open Claim Account Modal`, openClaimAccountModal],
  ];

  // `run()` is called without arguments, so the click event doesn't end up as a parameter of an
  // opener such as `openClaimAccountModal`.
  return (
    <div className={styles.buttons}>
      {tools.map(([name, run]) => (
        <Button key={name} small fitContent onClick={() => run()}>
          {name}
        </Button>
      ))}
      <Button
        small
        fitContent
        variant="danger-primary"
        onClick={() => void confirmBulkDelete()}
      >{t`Test Bulk Delete (60s)`}</Button>
      <Button
        small
        fitContent
        variant="danger-primary"
        onClick={() => setIsCrashRequested(true)}
      >{t`Crash the Interface`}</Button>
    </div>
  );
});
