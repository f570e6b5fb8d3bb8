import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { GuildAvailabilityStore } from "@/stores/guilds/GuildAvailabilityStore";
import { OverviewForm } from "./OverviewForm";

export const GuildOverviewTab = observer(function GuildOverviewTab({ guildId }: { guildId: Id }) {
  const guild = GuildAvailabilityStore.getLastKnown(guildId);
  return guild && <OverviewForm guild={guild} />;
});
