import type { Icon } from "@phosphor-icons/react";
import { FileIcon } from "@phosphor-icons/react/dist/csr/File";
import { FileArchiveIcon } from "@phosphor-icons/react/dist/csr/FileArchive";
import { FileAudioIcon } from "@phosphor-icons/react/dist/csr/FileAudio";
import { FileCodeIcon } from "@phosphor-icons/react/dist/csr/FileCode";
import { FilePdfIcon } from "@phosphor-icons/react/dist/csr/FilePdf";
import { FileTextIcon } from "@phosphor-icons/react/dist/csr/FileText";

/** The icons by file type. The patterns match the MIME type, a space and the extension. The first match wins. */
const KINDS: readonly (readonly [RegExp, Icon])[] = [
  [/^audio\//, FileAudioIcon],
  [/^application\/pdf /, FilePdfIcon],
  [/^text\/| (txt|md|markdown|rtf)$/, FileTextIcon],
  [/^application\/(zip|x-(zip|rar|7z)-compressed) | (zip|rar|7z|tar|gz)$/, FileArchiveIcon],
  [/^application\/.* (jsx?|tsx?|html|css|json|xml|py|java|cpp|c|cs|php|rb|go|rs|swift)$/, FileCodeIcon],
];

/** Returns the extension in lower case, or the whole name if it has no dot. */
export const getExtension = (name: string): string => name.slice(name.lastIndexOf(".") + 1).toLowerCase();

export function getFileIcon({ type, name }: File): Icon {
  const kind = `${type.toLowerCase()} ${getExtension(name)}`;
  return KINDS.find(([pattern]) => pattern.test(kind))?.[1] ?? FileIcon;
}
