import { actionBound, observableRef } from "mobx";
import { ALL_FEATURE_FLAGS, FeatureFlag } from "../api/constants";
import type { Ready } from "../wire/events";
import { FeatureFlagOverridesStore } from "./FeatureFlagOverridesStore";

type GuildSets = Readonly<Record<string, ReadonlySet<string>>>;

const NONE: ReadonlySet<string> = new Set();

/** Features that the server turns on for single communities. */
export const FeatureFlagStore = new (class FeatureFlagStore {
  @observableRef private accessor featureFlagGuilds: GuildSets = {};

  @actionBound handleConnectionOpen(flags: Partial<Ready["feature_flags"]> | null | undefined): void {
    this.featureFlagGuilds = Object.fromEntries(ALL_FEATURE_FLAGS.map((flag) => [flag, new Set(flags?.[flag])]));
  }

  @actionBound reset(): void {
    this.featureFlagGuilds = {};
  }

  isFeatureEnabled(flag: string, guildId: string | null | undefined): boolean {
    return FeatureFlagOverridesStore.getOverride(flag) ?? (Boolean(guildId) && this.getGuildSet(flag).has(guildId!));
  }

  isMessageSchedulingEnabled(guildId: string | null | undefined): boolean {
    return this.isFeatureEnabled(FeatureFlag.MESSAGE_SCHEDULING, guildId);
  }

  isExpressionPacksEnabled(guildId: string | null | undefined): boolean {
    return this.isFeatureEnabled(FeatureFlag.EXPRESSION_PACKS, guildId);
  }

  getGuildIdsForFlag(flag: string): string[] {
    return [...this.getGuildSet(flag)];
  }

  getGuildSet(flag: string): ReadonlySet<string> {
    return this.featureFlagGuilds[flag] ?? NONE;
  }
})();
