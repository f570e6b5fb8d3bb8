import { reaction } from "mobx";
import { IdleStore } from "@/core/window/IdleStore";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { leaveCall } from "../calls/CallActionCreators";
import { canCallIn } from "../calls/canCall";
import { MediaEngineFacade } from "../MediaEngineFacade";
import { VoiceConnectionStore } from "../state/VoiceConnectionStore";

const AFK_CHECK_MS = 10_000;

export function watchReasonsToLeave(): void {
  // Whoever blocks somebody in a private call doesn't go on talking to them.
  reaction(
    () => {
      const channel = ChannelStore.getChannel(VoiceConnectionStore.channelId);
      return channel?.isDM() === true && !canCallIn(channel);
    },
    (isBarred) => isBarred && void leaveCall(),
  );

  let afkCheck: ReturnType<typeof setInterval> | undefined;
  reaction(
    () => VoiceConnectionStore.status === "connected" && IdleStore.idle,
    (isAway) => {
      clearInterval(afkCheck);
      if (!isAway) return;
      afkCheck = setInterval(() => {
        const timeout = GuildStore.getGuild(VoiceConnectionStore.guildId)?.afkTimeout;
        if (!timeout || Date.now() - IdleStore.getIdleSince() < timeout * 1000) return;
        // One attempt for each absence: a refusal would otherwise be repeated at every check.
        clearInterval(afkCheck);
        void MediaEngineFacade.moveToAfkChannel();
      }, AFK_CHECK_MS);
    },
  );
}
