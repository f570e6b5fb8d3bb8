import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { OverviewForm } from "./OverviewForm";

export const GuildOverviewTab = observer(function GuildOverviewTab({ guildId }: { guildId: Id }) {
  const guild = GuildStore.getGuild(guildId);
  return guild && <OverviewForm guild={guild} />;
});
