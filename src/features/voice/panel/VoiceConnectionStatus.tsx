import { PhoneIcon } from "@phosphor-icons/react/dist/csr/Phone";
import { observer } from "mobx-react-lite";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { Link } from "@/router/Link";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { leaveCall } from "@/voice/calls/CallActionCreators";
import { getCallName } from "@/voice/calls/getCallName";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import type { PanelConnection } from "./PanelConnection";
import { VoiceConnectionMediaButtons } from "./VoiceConnectionMediaButtons";
import { VoicePanel } from "./VoicePanel";
import styles from "./VoicePanel.module.css";

const liveConnection: PanelConnection = {
  get status() {
    return MediaEngineFacade.connected ? "connected" : "connecting";
  },
  get connectionId() {
    return MediaEngineFacade.connectionId;
  },
  get isMobile() {
    return MediaEngineFacade.getCurrentUserVoiceState()?.is_mobile ?? false;
  },
  get endpoint() {
    return MediaEngineFacade.voiceServerEndpoint;
  },
  get currentLatency() {
    return MediaEngineFacade.room?.stats.currentLatency ?? null;
  },
  get averageLatency() {
    return MediaEngineFacade.room?.stats.averageLatency ?? null;
  },
  get latencyHistory() {
    return MediaEngineFacade.room?.stats.latencyHistory ?? [];
  },
};

/** The voice panel of the joined channel or call. */
export const VoiceConnectionStatus = observer(function VoiceConnectionStatus() {
  const { guildId, channelId } = MediaEngineFacade;
  const guild = GuildStore.getGuild(guildId);
  const channel = ChannelStore.getChannel(channelId);
  if (!channelId) return null;

  return (
    <VoicePanel
      connection={liveConnection}
      since={MediaEngineFacade.room?.stats.startedAt}
      onDisconnect={leaveCall}
      place={
        guild && channel ? (
          <Link className={styles.detail} to={Routes.channel(channel)}>
            <ChannelIcon channel={channel} size={14} />
            <span>
              <bdi>{channel.name}</bdi> / <bdi>{guild.name}</bdi>
            </span>
          </Link>
        ) : (
          <Link className={styles.detail} to={Routes.channel(channel ?? { id: channelId, guildId })}>
            <PhoneIcon size={14} weight="bold" aria-hidden="true" />
            <span>
              <bdi>{getCallName(channelId)}</bdi>
            </span>
          </Link>
        )
      }
    >
      <VoiceConnectionMediaButtons />
    </VoicePanel>
  );
});
