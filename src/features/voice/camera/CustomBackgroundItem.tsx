/*
 * Shows a stored background as a tile, with actions to remove or replace it. The `blob` state
 * drives everything: undefined makes the effect read the file, a blob is turned into a URL for an
 * image or video, and null offers a retry. Clicking a failed tile sets it back to undefined, which
 * starts the read again instead of selecting the background.
 */
import { t } from "@lingui/core/macro";
import { ArrowsClockwiseIcon } from "@phosphor-icons/react/dist/csr/ArrowsClockwise";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { Spinner } from "@/uikit/indicators/Spinner";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { openContextMenu } from "@/uikit/menus/openContextMenu";
import { BackgroundImageDB } from "@/voice/camera/BackgroundImageDB";
import { VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";
import { confirmRemoveFile } from "../confirmRemoveFile";
import { IconAction } from "../IconAction";
import { useObjectUrl } from "../useObjectUrl";
import { BackgroundItem } from "./BackgroundItem";
import { removeBackground } from "./backgroundActions";

interface CustomBackgroundItemProps {
  id: string;
  onSelect: () => void;
  /**
   * Left out with premium, where a new background is added beside the others, which also hides the
   * button.
   */
  onReplace?: () => void;
}

export const CustomBackgroundItem = observer(function CustomBackgroundItem({
  id,
  onSelect,
  onReplace,
}: CustomBackgroundItemProps) {
  // Undefined while it loads, null after a failure.
  const [blob, setBlob] = useState<Blob | null>();
  const url = useObjectUrl(blob);
  // A missing file becomes null, because undefined would leave the spinner running forever. The
  // effect reads only while `blob` is undefined, so a new `id` alone wouldn't load anything. The
  // gallery uses the id as the key, which gives each background its own component.
  useEffect(() => {
    if (blob === undefined)
      BackgroundImageDB.get(id).then(
        (found) => setBlob(found ?? null),
        () => setBlob(null),
      );
  }, [id, blob]);
  // Shared by the context menu and the trash button, so both go through the same confirmation.
  const remove = () => confirmRemoveFile(t`Remove Background`, () => removeBackground(id));

  return (
    <BackgroundItem
      isSelected={VoiceSettingsStore.backgroundImageId === id}
      onClick={blob === null ? () => setBlob(undefined) : onSelect}
      onContextMenu={(event) =>
        openContextMenu(event, () => (
          <MenuGroup>
            <MenuItem danger icon={<TrashIcon weight="fill" />} onClick={remove}>{t`Remove Background`}</MenuItem>
          </MenuGroup>
        ))
      }
      actions={
        <>
          {onReplace && (
            <IconAction
              icon={<ArrowsClockwiseIcon size={16} weight="bold" />}
              name={t`Replace background`}
              onClick={onReplace}
            />
          )}
          <IconAction icon={<TrashIcon size={16} weight="fill" />} name={t`Remove Background`} onClick={remove} />
        </>
      }
    >
      {blob === undefined && <Spinner />}
      {blob === null && (
        <>
          {t`Failed to load`}
          <small>{t`Retry`}</small>
        </>
      )}
      {url &&
        (blob?.type.startsWith("video/") ? (
          <video src={url} aria-label={t`Background`} muted />
        ) : (
          <img src={url} alt={t`Background`} onError={() => setBlob(null)} />
        ))}
    </BackgroundItem>
  );
});
