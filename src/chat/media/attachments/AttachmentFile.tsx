/*
 * Draws a file as a card with an icon for its kind, its name, its size and its buttons.
 * `splitShownName` supplies the name and the extension, and the extension picks the icon from
 * `KINDS`. An expired file has a warning sign in place of the download button. The menu trigger
 * covers the whole card and is disabled in previews.
 */
import { t } from "@lingui/core/macro";
import type { Icon } from "@phosphor-icons/react";
import { DownloadSimpleIcon } from "@phosphor-icons/react/dist/csr/DownloadSimple";
import { FileIcon } from "@phosphor-icons/react/dist/csr/File";
import { FileArchiveIcon } from "@phosphor-icons/react/dist/csr/FileArchive";
import { FileAudioIcon } from "@phosphor-icons/react/dist/csr/FileAudio";
import { FileCodeIcon } from "@phosphor-icons/react/dist/csr/FileCode";
import { FileImageIcon } from "@phosphor-icons/react/dist/csr/FileImage";
import { FilePdfIcon } from "@phosphor-icons/react/dist/csr/FilePdf";
import { FileTextIcon } from "@phosphor-icons/react/dist/csr/FileText";
import { FileVideoIcon } from "@phosphor-icons/react/dist/csr/FileVideo";
import { FileXlsIcon } from "@phosphor-icons/react/dist/csr/FileXls";
import { PresentationChartIcon } from "@phosphor-icons/react/dist/csr/PresentationChart";
import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import { observer } from "mobx-react-lite";
import { isWebUrl } from "@/core/util/parseUrl";
import { openMediaMenu } from "@/open/media";
import { useMenuTrigger } from "@/uikit/menus/useMenuTrigger";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { DeleteAttachmentButton } from "../actions/DeleteAttachmentButton";
import { MediaButton } from "../actions/MediaButton";
import { openAttachmentUrl } from "../actions/openAttachmentUrl";
import { formatFileSize } from "../formatFileSize";
import { type MediaProps, splitShownName } from "../MediaItem";
import styles from "./AttachmentFile.module.css";

/**
 * Extensions are in lower case, without a dot and separated by single spaces, as `getKindIcon`
 * expects. The first row that lists an extension wins, so an extension in two rows would get the
 * icon of the upper one.
 */
const KINDS: readonly [Icon, string][] = [
  [FileImageIcon, "jpg jpeg png gif webp svg bmp ico"],
  [FilePdfIcon, "pdf"],
  [FileTextIcon, "txt rtf md log doc docx"],
  [FileArchiveIcon, "zip rar 7z tar gz bz2 xz"],
  [FileAudioIcon, "mp3 wav ogg flac m4a aac wma"],
  [FileVideoIcon, "mp4 webm mov avi mkv flv wmv"],
  [FileCodeIcon, "js jsx ts tsx py java c cpp h css html json xml yml yaml sh go rs rb php"],
  [FileXlsIcon, "xls xlsx csv"],
  [PresentationChartIcon, "ppt pptx"],
];

/**
 * Splitting the row makes the match exact. A plain substring test would accept `jp` because of
 * `jpg`, and an empty extension would match the first row. What matches no row gets `FileIcon`.
 */
const getKindIcon = (extension: string): Icon =>
  KINDS.find(([, extensions]) => extensions.split(" ").includes(extension))?.[0] ?? FileIcon;

/** The card of a file that isn't shown itself: its name, its size and a download button. */
export const AttachmentFile = observer(function AttachmentFile(props: MediaProps) {
  const { item, message, isPreview } = props;
  // On phones, other media has its menu in the viewer. A file has only its card, where a long press opens the menu.
  const { isPressed, ...trigger } = useMenuTrigger((event) => openMediaMenu(event, { item, message }), {
    disabled: isPreview,
  });
  const [name, extension] = splitShownName(item);
  // `slice(1)` drops the first character, the dot: `.PDF` becomes `pdf` and gets `FilePdfIcon`.
  const KindIcon = getKindIcon(extension.slice(1).toLowerCase());
  // The name and the size are set left to right, so the extension stays behind the name in a
  // right-to-left interface too. The download button is disabled for anything but a web address,
  // since `openAttachmentUrl` would ignore the click without a word.
  return (
    <div {...trigger} className={classes(styles.file, isPressed && styles.pressed)}>
      <KindIcon size={32} aria-hidden className={styles.icon} />
      <div className={styles.text}>
        <div dir="ltr" className={styles.name}>
          <span>{name}</span>
          {extension}
        </div>
        <div dir="ltr" className={styles.size}>
          {formatFileSize(item.fileSize ?? 0)}
        </div>
      </div>
      <DeleteAttachmentButton {...props} />
      {item.expired ? (
        <Tooltip text={t`Attachment expired`}>
          <WarningIcon size={20} className={styles.expired} role="img" aria-label={t`Attachment expired`} />
        </Tooltip>
      ) : (
        <MediaButton
          name={t`Download`}
          disabled={!isWebUrl(item.originalSrc)}
          onClick={() => openAttachmentUrl(item.originalSrc)}
        >
          <DownloadSimpleIcon size={20} />
        </MediaButton>
      )}
    </div>
  );
});
