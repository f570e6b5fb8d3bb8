import { useLingui } from "@lingui/react/macro";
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
import { openExternalUrl } from "@/core/shell/NativeUtils";
import type { Attachment } from "@/core/wire/messages";
import styles from "./AttachmentFile.module.css";
import { isExpired } from "./attachments";
import { formatFileSize } from "./formatFileSize";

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

const getKindIcon = (extension: string): Icon =>
  KINDS.find(([, extensions]) => extensions.split(" ").includes(extension))?.[0] ?? FileIcon;

/** A file that isn't shown itself: its name, its size and a way to get it. */
export function AttachmentFile({ attachment }: { attachment: Attachment }) {
  const { t } = useLingui();
  const { url, size } = attachment;
  const name = attachment.title || attachment.filename;
  const dot = name.lastIndexOf(".") < 0 ? name.length : name.lastIndexOf(".");
  const KindIcon = getKindIcon(name.slice(dot + 1).toLowerCase());
  const hasExpired = isExpired(attachment);
  return (
    <div className={styles.file}>
      <KindIcon size={32} aria-hidden className={styles.icon} />
      <div className={styles.text}>
        <div className={styles.name}>
          <span>{name.slice(0, dot)}</span>
          {name.slice(dot)}
        </div>
        <div className={styles.size}>{formatFileSize(size)}</div>
      </div>
      {hasExpired ? (
        <WarningIcon size={20} className={styles.expired} aria-label={t`Attachment expired`} />
      ) : (
        <button
          type="button"
          className={styles.download}
          aria-label={t`Download`}
          disabled={!url}
          onClick={() => void openExternalUrl(url)}
        >
          <DownloadSimpleIcon size={20} />
        </button>
      )}
    </div>
  );
}
