import { t } from "@lingui/core/macro";
import { PauseIcon } from "@phosphor-icons/react/dist/csr/Pause";
import { PlayIcon } from "@phosphor-icons/react/dist/csr/Play";
import { observer } from "mobx-react-lite";
import { MediaButton } from "../actions/MediaButton";
import styles from "./controls.module.css";
import type { MediaPlayer } from "./MediaPlayer";

interface MediaPlayButtonProps {
  player: MediaPlayer;
  /** Whether the button is round and filled, as in audio players. */
  isPrimary?: boolean;
  iconSize?: number;
}

export const MediaPlayButton = observer(function MediaPlayButton({
  player,
  isPrimary,
  iconSize = isPrimary ? 20 : 16,
}: MediaPlayButtonProps) {
  const Icon = player.isPlaying ? PauseIcon : PlayIcon;
  return (
    <MediaButton
      name={player.isPlaying ? t`Pause` : t`Play`}
      className={isPrimary ? styles.primary : undefined}
      onClick={player.toggle}
    >
      <Icon size={iconSize} weight="fill" />
    </MediaButton>
  );
});
