import { FeatureFlagStore } from "@/core/instance/FeatureFlagStore";
import { SelectedGuildStore } from "@/stores/selection/SelectedGuildStore";

export const isSchedulingEnabled = (): boolean =>
  FeatureFlagStore.isMessageSchedulingEnabled(SelectedGuildStore.selectedGuildId);
