import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { action, observable, observableRef, reaction } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import { isWriting } from "@/uikit/focus/writing";
import { ConfirmModal } from "@/uikit/modals/ConfirmModal";
import { mayOpenDialog } from "@/uikit/modals/dialogs";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { updateVoiceSettings } from "../settings/VoiceSettingsStore";
import { VoiceDevicePermissionStore } from "./VoiceDevicePermissionStore";

type Device = Pick<MediaDeviceInfo, "deviceId" | "label" | "kind">;

const MODAL_KEY = "new-audio-device";
/** The ids of list entries that stand for another device in the list. */
const ALIASES = ["default", "communications"];

/** Offers to switch to a newly connected microphone or speaker. Each is offered once, and one at a time. */
export const NewDeviceMonitoringStore = new (class NewDeviceMonitoringStore {
  @observableRef accessor knownDeviceIds: readonly string[] = [];
  @observableRef accessor ignoredDeviceIds: readonly string[] = [];
  @observable accessor suppressAlerts = false;
  private isInitialized = false;
  private pendingPrompts: Device[] = [];
  /** Whether a notice is shown instead of the dialog, because the user was typing. */
  private isNoticeShown = false;
  private disposers: (() => void)[] = [];

  constructor() {
    persistStore(this, "NewDeviceMonitoringStore", ["knownDeviceIds", "ignoredDeviceIds", "suppressAlerts"]);
  }

  /** Starts watching the devices. Returns a function that stops it. */
  start(): () => void {
    this.dispose();
    this.disposers = [
      reaction(
        () => [...VoiceDevicePermissionStore.inputDevices, ...VoiceDevicePermissionStore.outputDevices],
        (devices) => this.handleDevices(devices),
        { fireImmediately: true },
      ),
      reaction(
        () => ModalStore.hasModal(MODAL_KEY),
        () => this.showNextPrompt(),
      ),
    ];
    return () => this.dispose();
  }

  private dispose(): void {
    for (const dispose of this.disposers.splice(0)) dispose();
    this.pendingPrompts = [];
    this.isInitialized = false;
  }

  @action setSuppressAlerts(isSuppressed: boolean): void {
    this.suppressAlerts = isSuppressed;
  }

  showTestModal(): void {
    this.showPrompt({ deviceId: "test-device-id", label: "Test Audio Device", kind: "audioinput" });
  }

  /** Offers the new devices. The first list with labels is only recorded: those devices were connected before. */
  @action handleDevices(devices: readonly Device[]): void {
    const labelled = devices.filter(({ label }) => label);
    if (this.suppressAlerts || labelled.length === 0) return;
    const seen = new Set([...ALIASES, ...this.knownDeviceIds, ...this.ignoredDeviceIds]);
    const fresh = labelled.filter(({ deviceId }) => !seen.has(deviceId));
    this.knownDeviceIds = [...new Set([...this.knownDeviceIds, ...fresh.map(({ deviceId }) => deviceId)])];
    if (this.isInitialized) this.pendingPrompts.push(...fresh);
    this.isInitialized = true;
    this.showNextPrompt();
  }

  private showNextPrompt(): void {
    const [device, ...others] = this.pendingPrompts;
    if (!device || this.isNoticeShown || ModalStore.hasModal(MODAL_KEY)) return;
    if (!isWriting()) {
      this.pendingPrompts = others;
      this.showPrompt(device);
      return;
    }
    this.isNoticeShown = true;
    void mayOpenDialog(t`New audio device detected!`).then((isWelcome) => {
      this.isNoticeShown = false;
      if (isWelcome) this.showNextPrompt();
      else this.pendingPrompts = [];
    });
  }

  private showPrompt({ deviceId, label: deviceName, kind }: Device): void {
    const isInput = kind === "audioinput";
    const remember = action((isIgnored: boolean) => {
      if (isIgnored) this.ignoredDeviceIds = [...new Set([...this.ignoredDeviceIds, deviceId])];
    });
    ModalStore.push(
      <ConfirmModal
        title={t`New audio device detected!`}
        description={
          isInput ? (
            <Trans>
              Nembra has found a new audio input device named <strong>{deviceName}</strong>. Do you want to switch to
              it?
            </Trans>
          ) : (
            <Trans>
              Nembra has found a new audio output device named <strong>{deviceName}</strong>. Do you want to switch to
              it?
            </Trans>
          )
        }
        checkboxLabel={
          <Trans>
            Don't ask me this again for <strong>{deviceName}</strong>
          </Trans>
        }
        primaryText={t`Switch Device`}
        primaryVariant="primary"
        secondaryText={t`Not Now`}
        // The dialog opens by itself, and a space typed for the next message would press a focused button.
        focusesQuestion
        onSecondary={remember}
        onPrimary={(isIgnored) => {
          updateVoiceSettings(isInput ? { inputDeviceId: deviceId } : { outputDeviceId: deviceId });
          remember(isIgnored);
        }}
      />,
      { key: MODAL_KEY },
    );
  }
})();
