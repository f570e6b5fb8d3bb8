import { useLingui } from "@lingui/react/macro";
import { MediaImage } from "../MediaImage";
import type { MediaItem } from "../MediaItem";
import styles from "./MediaViewerModal.module.css";
import { getFileName, getThumbnailUrl } from "./viewerUrls";

interface ViewerThumbnailsProps {
  items: readonly MediaItem[];
  currentIndex: number;
  onSelect: (index: number) => void;
}

const scrollTo = (option: HTMLElement | null) => void option?.scrollIntoView({ block: "nearest", inline: "nearest" });

export function ViewerThumbnails({ items, currentIndex, onSelect }: ViewerThumbnailsProps) {
  const { t } = useLingui();
  const badges: Record<string, string> = { audio: t`Audio`, video: t`Video`, gifv: t`Video`, gif: t`GIF` };
  return (
    <div
      role="listbox"
      aria-label={t`Attachment thumbnails`}
      aria-orientation="horizontal"
      className={styles.thumbnails}
    >
      {items.map((item, index) => (
        <button
          key={item.attachmentId ?? item.embedIndex ?? item.src}
          ref={index === currentIndex ? scrollTo : undefined}
          type="button"
          role="option"
          aria-selected={index === currentIndex}
          aria-label={getFileName(item) || t`Attachment ${{ position: index + 1 }}`}
          className={styles.thumbnail}
          onClick={() => onSelect(index)}
        >
          {item.type !== "audio" && <MediaImage src={getThumbnailUrl(item)} alt="" placeholder={item.placeholder} />}
          {badges[item.type] && <span className={styles.badge}>{badges[item.type]}</span>}
        </button>
      ))}
    </div>
  );
}
