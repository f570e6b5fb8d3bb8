import { action } from "mobx";
import { persistStore } from "@/core/storage/persistStore";
import { observableFields } from "@/core/util/observableFields";
import type { Id } from "@/core/wire/common";
import type { Guild } from "@/core/wire/guilds";

/** The bars that a developer can force to show or to hide. */
const FORCEABLE_BARS = [
  "EmailVerification",
  "UnclaimedAccount",
  "DesktopNotification",
  "InvitesDisabled",
  "PremiumGracePeriod",
  "PremiumExpired",
  "PremiumOnboarding",
  "GiftInventory",
  "DesktopDownload",
  "MobileDownload",
  "GuildMembershipCta",
] as const;

export type ForceableBar = (typeof FORCEABLE_BARS)[number];
type Overrides = Record<`force${"" | "Hide"}${ForceableBar}`, boolean>;

const createDismissals = () => ({
  desktopNotificationDismissed: false,
  premiumGracePeriodDismissed: false,
  premiumExpiredDismissed: false,
  premiumOnboardingDismissed: false,
  giftInventoryDismissed: false,
  desktopDownloadDismissed: false,
  mobileDownloadDismissed: false,
  /** Keyed by the deletion's scheduled time, so that the bar shows again for a new schedule. */
  pendingBulkDeletionDismissed: new Map<string, boolean>(),
  invitesDisabledDismissed: new Map<Id, boolean>(),
  guildMembershipCtaDismissed: false,
});

const createDefaults = () => ({
  ...createDismissals(),
  ...(Object.fromEntries(
    FORCEABLE_BARS.flatMap((bar) => [`force${bar}`, `forceHide${bar}`]).map((name) => [name, false]),
  ) as Overrides),
});

type Fields = ReturnType<typeof createDefaults>;
export type NagbarFlag = { [Name in keyof Fields]: Fields[Name] extends boolean ? Name : never }[keyof Fields];

const without = (map: Map<string, boolean>, key: string) => new Map([...map].filter(([other]) => other !== key));

/** Which notice bars were dismissed on this device. The developer overrides last until a reload. */
export const NagbarStore = new (class NagbarStore extends observableFields(createDefaults) {
  constructor() {
    super();
    const names = Object.keys(createDismissals()) as (keyof Fields)[];
    const isOfDevice = (name: string) => /^(desktop|mobile)/.test(name);
    persistStore(this, "NagbarStore", names.filter(isOfDevice));
    persistStore(
      this,
      "NagbarStore",
      names.filter((name) => !isOfDevice(name)),
      { byAccount: true },
    );
  }

  /** Returns whether to show a bar: `isDue`, unless a developer forces it. Forced hiding wins over forced showing. */
  applyOverrides(bar: ForceableBar, isDue: boolean): boolean {
    return !this[`forceHide${bar}`] && (this[`force${bar}`] || isDue);
  }

  hasPendingBulkDeletionDismissed(scheduledAt: string): boolean {
    return this.pendingBulkDeletionDismissed.get(scheduledAt) ?? false;
  }

  getInvitesDisabledDismissed(guildId: Id): boolean {
    return this.invitesDisabledDismissed.get(guildId) ?? false;
  }

  @action setFlag(flag: NagbarFlag, value: boolean): void {
    this[flag] = value;
  }

  @action dismissPendingBulkDeletion(scheduledAt: string): void {
    this.pendingBulkDeletionDismissed = new Map(this.pendingBulkDeletionDismissed).set(scheduledAt, true);
  }

  @action clearPendingBulkDeletionDismissed(scheduledAt: string): void {
    this.pendingBulkDeletionDismissed = without(this.pendingBulkDeletionDismissed, scheduledAt);
  }

  @action dismissInvitesDisabled(guildId: Id): void {
    this.invitesDisabledDismissed = new Map(this.invitesDisabledDismissed).set(guildId, true);
  }

  /** Forgets a dismissal when the guild's invites are resumed, so that the bar shows for the next pause. */
  @action handleGuildUpdate({ id, features }: Pick<Guild, "id" | "features">): void {
    if (features.includes("INVITES_DISABLED") || !this.getInvitesDisabledDismissed(id)) return;
    this.invitesDisabledDismissed = without(this.invitesDisabledDismissed, id);
  }

  @action resetAll(): void {
    Object.assign(this, createDefaults());
  }
})();

export const dismissNagbar = (flag: NagbarFlag): void => NagbarStore.setFlag(flag, true);
