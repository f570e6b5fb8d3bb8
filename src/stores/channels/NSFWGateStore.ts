import { action, observable } from "mobx";
import { RestrictionReason } from "@/core/api/constants";
import { GeoIPStore } from "@/core/instance/GeoIPStore";
import { persistStore } from "@/core/storage/persistStore";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { ChannelStore } from "./ChannelStore";

/** The reason why age-restricted content is blocked. */
export const NSFWGateStore = new (class NSFWGateStore {
  readonly agreedChannelIds = observable.set<Id>();

  constructor() {
    void persistStore(this, "NSFWGateStore", ["agreedChannelIds"]);
  }

  getGateReason(channelId: Id): RestrictionReason {
    if (!ChannelStore.getChannel(channelId)?.isNSFW()) return RestrictionReason.NONE;
    if (GeoIPStore.isBlocked()) return RestrictionReason.GEO_RESTRICTED;
    if (UserStore.currentUser?.nsfwAllowed === false) return RestrictionReason.AGE_RESTRICTED;
    return this.agreedChannelIds.has(channelId) ? RestrictionReason.NONE : RestrictionReason.CONSENT_REQUIRED;
  }

  shouldShowGate(channelId: Id): boolean {
    return this.getGateReason(channelId) !== RestrictionReason.NONE;
  }

  /** The user confirmed their age. */
  @action agreeToChannel(channelId: Id): void {
    this.agreedChannelIds.add(channelId);
  }

  @action reset(): void {
    this.agreedChannelIds.clear();
  }
})();
