import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Fragment } from "react";
import { formatPercent, formatTenths } from "@/core/util/formatNumber";
import { parseUrl } from "@/core/util/parseUrl";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import styles from "./VoiceLobby.module.css";

export const VoiceLobbyConnection = observer(function VoiceLobbyConnection() {
  const { room, connectionId } = MediaEngineFacade;
  const endpoint = MediaEngineFacade.voiceServerEndpoint;
  const latency = room?.stats.displayLatency ?? null;
  const { audioPacketLoss = 0, jitter = 0 } = room?.stats.voiceStats ?? {};
  const facts = [
    { name: t`Ping`, value: latency !== null && t`${latency}ms` },
    { name: t`Endpoint`, value: parseUrl(endpoint)?.host || endpoint, whole: endpoint },
    { name: t`Connection ID`, value: connectionId, whole: connectionId },
    { name: t`Packet Loss`, value: audioPacketLoss > 0 && formatPercent(audioPacketLoss, 1) },
    { name: t`Jitter`, value: jitter > 0 && t`${{ latency: formatTenths(jitter) }}ms` },
  ].filter(({ value }) => value);

  return (
    <section className={styles.connection}>
      <h3 className={styles.title}>{t`Connected to Voice`}</h3>
      <p>{t`You're in the voice channel`}</p>
      <dl className={styles.facts}>
        {facts.map(({ name, value, whole }) => (
          <Fragment key={name}>
            <dt>{name}</dt>
            <Tooltip text={whole}>
              <dd>{value}</dd>
            </Tooltip>
          </Fragment>
        ))}
      </dl>
    </section>
  );
});
