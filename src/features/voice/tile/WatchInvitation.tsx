import { t } from "@lingui/core/macro";
import { ProjectorScreenIcon } from "@phosphor-icons/react/dist/csr/ProjectorScreen";
import { observer } from "mobx-react-lite";
import { useEffect, useRef, useState } from "react";
import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { Logger } from "@/core/util/Logger";
import { keepFieldFocus } from "@/uikit/focus/fieldFocus";
import { classes } from "@/uikit/styles/classes";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { CallLayoutStore } from "@/voice/settings/CallLayoutStore";
import { useObjectUrl } from "../useObjectUrl";
import styles from "./Tile.module.css";

const log = new Logger("VoiceParticipantTile");
/** The running requests for previews, by stream key. */
const streamPreviewRequests = new Map<string, Promise<Blob | null>>();

function fetchPreview(streamKey: string): Promise<Blob | null> {
  const request =
    streamPreviewRequests.get(streamKey) ??
    HttpClient.get<Blob>({ url: Endpoints.streamPreview(streamKey), binary: true })
      .then(
        ({ body }) => body,
        (error) => {
          log.debug("preview fetch failed", error);
          return null;
        },
      )
      .finally(() => streamPreviewRequests.delete(streamKey));
  streamPreviewRequests.set(streamKey, request);
  return request;
}

/** Shown over a screen share that the user doesn't watch yet: a preview, renewed on hover, and the button to watch. */
export const WatchInvitation = observer(function WatchInvitation({
  identity,
  connectionId,
}: {
  identity: string;
  connectionId: string;
}) {
  const streamKey = MediaEngineFacade.getStreamKey(connectionId);
  const [preview, setPreview] = useState<Blob | null>();
  const url = useObjectUrl(preview);
  const ref = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const tile = ref.current?.parentElement;
    const load = () => void fetchPreview(streamKey).then(setPreview);
    load();
    tile?.addEventListener("pointerenter", load);
    return () => tile?.removeEventListener("pointerenter", load);
  }, [streamKey]);

  function watch() {
    MediaEngineFacade.watchStream(connectionId);
    CallLayoutStore.setPinnedParticipant(identity);
  }

  return (
    <div ref={ref} className={classes(styles.overlay, styles.invitation)}>
      {url && <img className={styles.preview} src={url} alt={t`Stream preview`} />}
      <button type="button" className={styles.watch} onMouseDown={keepFieldFocus} onClick={watch}>
        <ProjectorScreenIcon size={18} weight="fill" />
        {t`Watch Stream`}
      </button>
      {!preview && <small>{preview === null ? t`No preview yet` : t`Loading...`}</small>}
    </div>
  );
});
