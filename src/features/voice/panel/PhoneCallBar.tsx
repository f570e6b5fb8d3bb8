import { t } from "@lingui/core/macro";
import { PhoneDisconnectIcon } from "@phosphor-icons/react/dist/csr/PhoneDisconnect";
import { observer } from "mobx-react-lite";
import { Link } from "@/router/Link";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { leaveCall } from "@/voice/calls/CallActionCreators";
import { getCallName } from "@/voice/calls/getCallName";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { AudioButtons } from "./AudioButtons";
import { PanelButton } from "./PanelButton";
import styles from "./PhoneCallBar.module.css";

/** The way back to the running call, with the controls that can't wait. */
export const PhoneCallBar = observer(function PhoneCallBar() {
  const { guildId, channelId, connected } = MediaEngineFacade;
  if (!channelId) return null;

  return (
    <section className={styles.bar} aria-label={t`Voice Connection`}>
      <Link
        className={styles.link}
        to={Routes.channel(ChannelStore.getChannel(channelId) ?? { id: channelId, guildId })}
      >
        <span className={styles.state} data-connected={connected} aria-live="polite">
          {connected ? t`Voice Connected` : t`Connecting...`}
        </span>
        <bdi className={styles.name}>{getCallName(channelId)}</bdi>
      </Link>
      <AudioButtons />
      <PanelButton Icon={PhoneDisconnectIcon} label={t`Disconnect`} tone="off" onClick={leaveCall} />
    </section>
  );
});
