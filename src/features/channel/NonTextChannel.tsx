import { t } from "@lingui/core/macro";
import { LinkSimpleIcon } from "@phosphor-icons/react/dist/csr/LinkSimple";
import { SpeakerHighIcon } from "@phosphor-icons/react/dist/csr/SpeakerHigh";
import { observer } from "mobx-react-lite";
import { followChannel } from "@/open/links";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";

/** The page of a voice or link channel, which has no messages. */
export const NonTextChannel = observer(function NonTextChannel({ channel }: { channel: ChannelRecord }) {
  const { url } = channel;
  return channel.isGuildVoice() ? (
    <StatusSlate
      fullHeight
      Icon={SpeakerHighIcon}
      title={channel.name}
      description={t`This is a voice channel. Connect to start talking!`}
      actions={[
        {
          text: t`Join Voice Channel`,
          onClick: () => void MediaEngineFacade.connectToVoiceChannel(channel.guildId ?? null, channel.id),
        },
      ]}
    />
  ) : (
    <StatusSlate
      fullHeight
      Icon={LinkSimpleIcon}
      title={channel.name}
      description={url}
      actions={url ? [{ text: t`Open Link`, onClick: () => followChannel(channel) }] : []}
    />
  );
});
