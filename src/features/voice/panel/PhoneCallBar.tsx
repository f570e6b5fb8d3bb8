import { t } from "@lingui/core/macro";
import { MonitorIcon } from "@phosphor-icons/react/dist/csr/Monitor";
import { PhoneDisconnectIcon } from "@phosphor-icons/react/dist/csr/PhoneDisconnect";
import { VideoCameraIcon } from "@phosphor-icons/react/dist/csr/VideoCamera";
import { observer } from "mobx-react-lite";
import { Link } from "@/router/Link";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { leaveCall } from "@/voice/calls/CallActionCreators";
import { getCallName } from "@/voice/calls/getCallName";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { LocalVoiceStateStore } from "@/voice/state/LocalVoiceStateStore";
import { toggleCamera, toggleScreenShare } from "@/voice/videoToggles";
import { describeCallStatus } from "../strip/describeCallStatus";
import { AudioButtons } from "./AudioButtons";
import { PanelButton } from "./PanelButton";
import styles from "./PhoneCallBar.module.css";

/** A link to the running call, with its most important controls. */
export const PhoneCallBar = observer(function PhoneCallBar() {
  const { guildId, channelId, connected } = MediaEngineFacade;
  const { selfVideo, selfStream } = LocalVoiceStateStore;
  if (!channelId) return null;
  const status = guildId ? t`Voice Connected` : describeCallStatus("inCall", channelId);

  return (
    <section className={styles.bar} aria-label={t`Voice Connection`}>
      <Link
        className={styles.link}
        to={Routes.channel(ChannelStore.getChannel(channelId) ?? { id: channelId, guildId })}
      >
        <span className={styles.state} data-connected={connected} aria-live="polite">
          {connected ? status : t`Connecting...`}
        </span>
        <bdi className={styles.name}>{getCallName(channelId)}</bdi>
      </Link>
      {/* On other pages, the user must see that their camera or screen is still being sent. */}
      {selfVideo && <PanelButton Icon={VideoCameraIcon} label={t`Turn Off Camera`} tone="on" onClick={toggleCamera} />}
      {selfStream && <PanelButton Icon={MonitorIcon} label={t`Stop Sharing`} tone="on" onClick={toggleScreenShare} />}
      <AudioButtons />
      <PanelButton Icon={PhoneDisconnectIcon} label={t`Disconnect`} tone="off" onClick={leaveCall} />
    </section>
  );
});
