import { action, computed, observable } from "mobx";
import { RestrictionReason } from "@/core/api/constants";
import { GeoIPStore } from "@/core/instance/GeoIPStore";
import { persistStore } from "@/core/storage/persistStore";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { ChannelStore } from "./ChannelStore";

/** Whether age-restricted content is blocked, and why. */
export const NSFWGateStore = new (class NSFWGateStore {
  readonly agreedChannelIds = observable.set<Id>();

  constructor() {
    persistStore(this, "NSFWGateStore", ["agreedChannelIds"], { byAccount: true });
  }

  /** Why the user may see no age-restricted channels and media at all, even if they agree. Null if they may. */
  @computed get restriction(): RestrictionReason | null {
    if (GeoIPStore.isBlocked()) return RestrictionReason.GEO_RESTRICTED;
    return UserStore.currentUser?.nsfwAllowed === false ? RestrictionReason.AGE_RESTRICTED : null;
  }

  getGateReason(channelId: Id): RestrictionReason {
    if (!ChannelStore.getChannel(channelId)?.isNSFW()) return RestrictionReason.NONE;
    if (this.restriction) return this.restriction;
    return this.agreedChannelIds.has(channelId) ? RestrictionReason.NONE : RestrictionReason.CONSENT_REQUIRED;
  }

  shouldShowGate(channelId: Id): boolean {
    return this.getGateReason(channelId) !== RestrictionReason.NONE;
  }

  /** Called when the user has confirmed their age. */
  @action agreeToChannel(channelId: Id): void {
    this.agreedChannelIds.add(channelId);
  }
})();
