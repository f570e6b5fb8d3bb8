import { t } from "@lingui/core/macro";
import { action, computed, observable, observableRef, reaction } from "mobx";
import { HttpClient, type SudoVerificationPayload } from "@/core/http/HttpClient";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { persistStore } from "@/core/storage/persistStore";
import { Logger } from "@/core/util/Logger";
import { currentUserId } from "@/core/window/currentUserId";
import { openSudoVerification } from "@/open/account";
import { isDialogWelcome } from "@/uikit/modals/dialogs";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { SessionManager } from "./SessionManager";
import { SudoTokenStore } from "./SudoTokenStore";

const METHODS = ["password", "totp", "sms", "webauthn"] as const;
export type MfaMethod = (typeof METHODS)[number];

export const SUDO_MODAL_KEY = "sudo-verification-modal";

const log = new Logger("SudoPromptStore");

const createCancellation = () => new DOMException("User cancelled verification", "AbortError");

/** Prompts for a proof of identity when the server demands one, and passes it to the waiting request. */
export const SudoPromptStore = new (class SudoPromptStore {
  /** The proof is on its way to the platform. */
  @observable accessor isVerifying = false;
  /** Why the last proof was refused. */
  @observableRef accessor error: unknown = null;
  /** Null while they are asked for. */
  @observableRef accessor availableMethods: readonly MfaMethod[] | null = null;
  @observable accessor lastUsedMfaMethod: MfaMethod | null = null;

  private waiting: PromiseWithResolvers<SudoVerificationPayload> | null = null;
  private opening: Promise<void> | undefined;
  private lastOrder = 0;

  constructor() {
    persistStore(this, "SudoPromptStore", ["lastUsedMfaMethod"], { byAccount: true });
    reaction(
      () => currentUserId.get(),
      () => this.reset(),
    );
    HttpClient.setSudoFailureHandler((error) => this.handleFailure(error));
    HttpClient.setSudoTokenListener((token) => this.handleAccepted(token));
  }

  @computed get preferredMethod(): MfaMethod | undefined {
    const { lastUsedMfaMethod, availableMethods } = this;
    const byConvenience = [lastUsedMfaMethod, "webauthn", "totp", "sms", "password"] as const;
    return byConvenience.find((method) => method && availableMethods?.includes(method)) ?? undefined;
  }

  /**
   * There is one dialog, and it serves the request that was made last. An earlier one is cancelled, even if it asks later:
   * people have left it for the other, and what they prove now isn't meant for it.
   */
  requestVerification(order: number): Promise<SudoVerificationPayload> {
    if (order < this.lastOrder) return Promise.reject(createCancellation());
    this.lastOrder = order;
    this.waiting?.reject(createCancellation());
    const waiting = Promise.withResolvers<SudoVerificationPayload>();
    this.waiting = waiting;
    if (!ModalStore.hasModal(SUDO_MODAL_KEY)) this.opening ??= this.open();
    return waiting.promise;
  }

  @action submit(proof: SudoVerificationPayload) {
    if (!this.waiting) return;
    const method = METHODS.find((one) => one === proof.mfa_method);
    if (method) this.lastUsedMfaMethod = method;
    this.isVerifying = true;
    this.error = null;
    this.waiting.resolve(proof);
    this.waiting = null;
  }

  @action clearError() {
    this.error = null;
  }

  cancel() {
    if (this.isVerifying) return;
    this.waiting?.reject(createCancellation());
    this.waiting = null;
    this.close();
  }

  @action private reset() {
    this.isVerifying = false;
    this.availableMethods = null;
    this.lastOrder = 0;
    this.cancel();
  }

  private async open() {
    void this.loadAvailableMethods();
    if (await isDialogWelcome(t`Verify your identity`)) await openSudoVerification();
    this.opening = undefined;
    // It wasn't wanted, or its chunk failed to load.
    if (!ModalStore.hasModal(SUDO_MODAL_KEY)) this.cancel();
  }

  /** With a token, a request that began to wait meanwhile needs no proof; without one the dialog stays open for it. */
  @action private handleAccepted(token: string | null) {
    if (token) SudoTokenStore.setToken(token);
    if (!this.isVerifying) return;
    this.isVerifying = false;
    if (token) this.waiting?.resolve({});
    else if (this.waiting) return;
    this.waiting = null;
    this.close();
  }

  @action private handleFailure(error: unknown) {
    this.isVerifying = false;
    this.error = error;
  }

  @action private close() {
    this.isVerifying = false;
    this.error = null;
    ModalStore.pop(SUDO_MODAL_KEY);
  }

  private async loadAvailableMethods() {
    this.setAvailableMethods(null);
    try {
      const { body } = await HttpClient.get<Record<MfaMethod | "has_mfa", boolean>>("/users/@me/sudo/mfa-methods");
      const isHome = SessionManager.instance && RuntimeConfigStore.isHome(SessionManager.instance);
      // The platform takes no password from an account with a second factor.
      const offered = METHODS.filter((method) => (method === "password" ? !body.has_mfa : body[method]));
      this.setAvailableMethods(offered.filter((method) => method !== "webauthn" || isHome));
    } catch (error) {
      log.error("Failed to load sudo MFA methods", error);
      this.setAvailableMethods(["password"]);
    }
  }

  @action private setAvailableMethods(methods: readonly MfaMethod[] | null) {
    this.availableMethods = methods;
  }
})();
