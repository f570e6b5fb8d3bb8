import { observer } from "mobx-react-lite";
import { classes } from "@/uikit/styles/classes";
import { onDemand } from "@/uikit/util/onDemand";
import { getNSFWMediaGate } from "../gate/getNSFWMediaGate";
import { NSFWBlurOverlay } from "../gate/NSFWBlurOverlay";
import type { MediaProps } from "../MediaItem";
import styles from "./MediaView.module.css";

const AttachmentFile = onDemand(() => import("../attachments/AttachmentFile"));
const EmbedAudio = onDemand(() => import("./EmbedAudio"));

/** A file or an audio player. The box has its size before the card's code has loaded. */
export const MediaCard = observer(function MediaCard(props: MediaProps) {
  const isAudio = props.item.type === "audio";
  // The age gate also applies to a picture that is shown as a file: a click would open it.
  const gateReason = getNSFWMediaGate(props.item);
  if (gateReason) return <NSFWBlurOverlay reason={gateReason} />;
  return (
    <div className={classes(styles.card, isAudio && styles.audioCard)}>
      {isAudio ? <EmbedAudio key={props.item.src} {...props} /> : <AttachmentFile {...props} />}
    </div>
  );
});
