import { t } from "@lingui/core/macro";
import { action, computed, observable, observableRef, reaction } from "mobx";
import { HttpClient, type SudoVerificationPayload } from "@/core/http/HttpClient";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { persistStore } from "@/core/storage/persistStore";
import { Logger } from "@/core/util/Logger";
import { currentUserId } from "@/core/window/currentUserId";
import { openSudoVerification } from "@/open/account";
import { mayOpenDialog } from "@/uikit/modals/dialogs";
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
  /** Whether the server is checking the proof. */
  @observable accessor isVerifying = false;
  /** Why the last proof was refused. */
  @observableRef accessor error: unknown = null;
  /** Null while the methods are loading. */
  @observableRef accessor availableMethods: readonly MfaMethod[] | null = null;
  @observable accessor lastUsedMfaMethod: MfaMethod | null = null;

  private pendingProof: PromiseWithResolvers<SudoVerificationPayload> | null = null;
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
   * Resolves with the proof that the user enters. There is one dialog, for the request with the highest `order`.
   * Earlier requests are cancelled, even if they ask for a proof later: the user's proof isn't meant for them.
   */
  requestVerification(order: number): Promise<SudoVerificationPayload> {
    if (order < this.lastOrder) return Promise.reject(createCancellation());
    this.lastOrder = order;
    this.pendingProof?.reject(createCancellation());
    const waiting = Promise.withResolvers<SudoVerificationPayload>();
    this.pendingProof = waiting;
    if (!ModalStore.hasModal(SUDO_MODAL_KEY)) this.opening ??= this.open();
    return waiting.promise;
  }

  @action submit(proof: SudoVerificationPayload) {
    if (!this.pendingProof) return;
    const method = METHODS.find((one) => one === proof.mfa_method);
    if (method) this.lastUsedMfaMethod = method;
    this.isVerifying = true;
    this.error = null;
    this.pendingProof.resolve(proof);
    this.pendingProof = null;
  }

  @action clearError() {
    this.error = null;
  }

  cancel() {
    if (this.isVerifying) return;
    this.pendingProof?.reject(createCancellation());
    this.pendingProof = null;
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
    if (await mayOpenDialog(t`Verify your identity`)) await openSudoVerification();
    this.opening = undefined;
    // The user didn't want the dialog, or its chunk failed to load.
    if (!ModalStore.hasModal(SUDO_MODAL_KEY)) this.cancel();
  }

  /**
   * Called when the server has accepted a proof. If it sent a token, a request that began to wait meanwhile needs no
   * proof. Otherwise the dialog stays open for that request.
   */
  @action private handleAccepted(token: string | null) {
    if (token) SudoTokenStore.setToken(token);
    if (!this.isVerifying) return;
    this.isVerifying = false;
    if (token) this.pendingProof?.resolve({});
    else if (this.pendingProof) return;
    this.pendingProof = null;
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
      // The platform accepts no password from an account with a second factor.
      const offered = METHODS.filter((method) => (method === "password" ? !body.has_mfa : body[method]));
      // Only accounts of the home instance may use passkeys, which belong to this page's domain.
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
