import { useEffect } from "react";
import { ME } from "@/core/api/constants";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { VoiceStateManager } from "./state/VoiceStateManager";

const log = new Logger("VoiceMembers");
const IDS_PER_REQUEST = 100;

/** Fetches the missing member records of a voice channel's participants. The component must be an `observer`. */
export function useVoiceMembers(channelId: Id | null): void {
  const states = VoiceStateManager.getAllVoiceStatesInChannel(channelId ?? "");
  const guildId = states[0]?.guild_id;
  const missing = [...new Set(states.map((state) => state.user_id))]
    .filter((id) => !GuildMemberStore.getMember(guildId, id))
    .slice(0, IDS_PER_REQUEST)
    .join();
  useEffect(() => {
    if (!guildId || guildId === ME || !missing) return;
    GuildMemberStore.ensureMembersLoaded(guildId, missing.split(",")).catch((error) =>
      log.warn("Failed to fetch members", error),
    );
  }, [guildId, missing]);
}
