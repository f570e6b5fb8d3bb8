import { SpeakerHighIcon } from "@phosphor-icons/react/dist/csr/SpeakerHigh";
import styles from "./RailItem.module.css";

export function GuildVoiceBadge() {
  return <SpeakerHighIcon size={18} weight="fill" className={styles.voiceMark} />;
}
