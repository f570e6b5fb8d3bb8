import { actionBound, reaction, runInAction } from "mobx";
import { RuntimeConfigStore } from "../instance/RuntimeConfigStore";
import { AppStorage } from "../storage/AppStorage";
import { persistStore } from "../storage/persistStore";
import { Logger } from "../util/Logger";
import { observableFields } from "../util/observableFields";

export interface MockAttachmentState {
  expired: boolean;
  /** ISO 8601 */
  expiresAt: string;
}

/**
 * Switches that simulate failures, delays and rare states. An override changes how the user's own account looks; null
 * leaves it as it is.
 */
export interface DeveloperOptions {
  bypassSplashScreen: boolean;
  forceUpdateReady: boolean;
  forceFailUploads: boolean;
  forceFailMessageSends: boolean;
  forceRenderPlaceholders: boolean;
  forceEmbedSkeletons: boolean;
  forceMediaLoading: boolean;
  showMyselfTyping: boolean;
  slowAttachmentUpload: boolean;
  slowMessageLoad: boolean;
  slowMessageSend: boolean;
  slowMessageEdit: boolean;
  slowProfileLoad: boolean;
  forceProfileDataWarning: boolean;
  debugLogging: boolean;
  forceGifPickerLoading: boolean;
  forceUnknownMessageType: boolean;
  selfHostedModeOverride: boolean;
  forceShowVanityURLDisclaimer: boolean;
  forceShowVoiceConnection: boolean;
  premiumTypeOverride: number | null;
  premiumSinceOverride: string | null;
  premiumUntilOverride: string | null;
  premiumBillingCycleOverride: "monthly" | "yearly" | null;
  premiumWillCancelOverride: boolean | null;
  hasEverPurchasedOverride: boolean | null;
  hasUnreadGiftInventoryOverride: boolean | null;
  unreadGiftInventoryCountOverride: number | null;
  emailVerifiedOverride: boolean | null;
  unclaimedAccountOverride: boolean | null;
  mockVerificationBarrier:
    | "none"
    | "unclaimed_account"
    | "unverified_email"
    | "account_too_new"
    | "not_member_long"
    | "no_phone"
    | "send_message_disabled";
  /** Milliseconds */
  mockBarrierTimeRemaining: number | null;
  mockNSFWGateReason: "none" | "geo_restricted" | "age_restricted" | "consent_required";
  mockNSFWMediaGateReason: "none" | "geo_restricted" | "age_restricted";
  mockGeoBlocked: boolean;
  mockRequiredActionsMode: "email" | "phone" | "email_or_phone";
  mockRequiredActionsSelectedTab: "email" | "phone";
  mockRequiredActionsPhoneStep: "phone" | "code";
  mockRequiredActionsResending: boolean;
  mockRequiredActionsResendOutcome: "success" | "rate_limited" | "server_error";
  mockRequiredActionsReverify: boolean;
  forceNoSendMessages: boolean;
  forceNoAttachFiles: boolean;
  mockSlowmodeActive: boolean;
  /** Milliseconds */
  mockSlowmodeRemaining: number;
  /** By attachment id. */
  mockAttachmentStates: Readonly<Record<string, MockAttachmentState>>;
  mockLumenarySoldOut: boolean;
  mockLumenaryRemaining: number | null;
  mockGiftInventory: boolean | null;
  /** 0 for a lifetime */
  mockGiftDurationMonths: number;
  mockGiftRedeemed: boolean | null;
  mockTitlebarPlatformOverride: "auto" | "macos" | "windows" | "linux" | "android" | "ios";
}

const createDefaults = (): DeveloperOptions => ({
  bypassSplashScreen: false,
  forceUpdateReady: false,
  forceFailUploads: false,
  forceFailMessageSends: false,
  forceRenderPlaceholders: false,
  forceEmbedSkeletons: false,
  forceMediaLoading: false,
  showMyselfTyping: false,
  slowAttachmentUpload: false,
  slowMessageLoad: false,
  slowMessageSend: false,
  slowMessageEdit: false,
  slowProfileLoad: false,
  forceProfileDataWarning: false,
  debugLogging: false,
  forceGifPickerLoading: false,
  forceUnknownMessageType: false,
  selfHostedModeOverride: false,
  forceShowVanityURLDisclaimer: false,
  forceShowVoiceConnection: false,
  premiumTypeOverride: null,
  premiumSinceOverride: null,
  premiumUntilOverride: null,
  premiumBillingCycleOverride: null,
  premiumWillCancelOverride: null,
  hasEverPurchasedOverride: null,
  hasUnreadGiftInventoryOverride: null,
  unreadGiftInventoryCountOverride: null,
  emailVerifiedOverride: null,
  unclaimedAccountOverride: null,
  mockVerificationBarrier: "none",
  mockBarrierTimeRemaining: null,
  mockNSFWGateReason: "none",
  mockNSFWMediaGateReason: "none",
  mockGeoBlocked: false,
  mockRequiredActionsMode: "email",
  mockRequiredActionsSelectedTab: "email",
  mockRequiredActionsPhoneStep: "phone",
  mockRequiredActionsResending: false,
  mockRequiredActionsResendOutcome: "success",
  mockRequiredActionsReverify: false,
  forceNoSendMessages: false,
  forceNoAttachFiles: false,
  mockSlowmodeActive: false,
  mockSlowmodeRemaining: 10_000,
  mockAttachmentStates: {},
  mockLumenarySoldOut: false,
  mockLumenaryRemaining: null,
  mockGiftInventory: null,
  mockGiftDurationMonths: 12,
  mockGiftRedeemed: null,
  mockTitlebarPlatformOverride: "auto",
});

export const DeveloperOptionsStore = new (class DeveloperOptionsStore extends observableFields(createDefaults) {
  constructor() {
    super();
    persistStore(this, "DeveloperOptionsStore", Object.keys(createDefaults()) as (keyof DeveloperOptions)[]);
    reaction(
      () => this.debugLogging,
      (isOn) => {
        AppStorage.setItem("debugLoggingEnabled", String(isOn));
        Logger.refreshGlobalLogLevel();
      },
    );
    reaction(
      () => this.selfHostedModeOverride,
      (isOn) =>
        runInAction(() => {
          RuntimeConfigStore.selfHostedOverride = isOn;
        }),
      { fireImmediately: true },
    );
  }

  /** Simulates another expiry of an attachment; null ends the simulation. */
  setMockAttachmentState(attachmentId: string, mock: MockAttachmentState | null): void {
    const { [attachmentId]: _, ...others } = this.mockAttachmentStates;
    this.updateOption("mockAttachmentStates", mock ? { ...others, [attachmentId]: mock } : others);
  }

  @actionBound updateOption<Name extends keyof DeveloperOptions>(name: Name, value: DeveloperOptions[Name]): void {
    Object.assign(this, { [name]: value });
  }
})();
