import { t } from "@lingui/core/macro";
import { BrowserIcon } from "@phosphor-icons/react/dist/csr/Browser";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { FileIcon } from "@phosphor-icons/react/dist/csr/File";
import { ImageIcon } from "@phosphor-icons/react/dist/csr/Image";
import { LinkIcon } from "@phosphor-icons/react/dist/csr/Link";
import { MusicNoteIcon } from "@phosphor-icons/react/dist/csr/MusicNote";
import { StickerIcon } from "@phosphor-icons/react/dist/csr/Sticker";
import { VideoCameraIcon } from "@phosphor-icons/react/dist/csr/VideoCamera";
import { observer } from "mobx-react-lite";
import { Button } from "@/uikit/buttons/Button";
import { Scroller } from "@/uikit/layout/Scroller";
import type { MobileChannelSearch } from "./MobileChannelSearch";
import styles from "./sheet.module.css";

const getContentTypes = () => [
  { type: "image", name: t`Image`, icon: <ImageIcon size={20} weight="fill" /> },
  { type: "video", name: t`Video`, icon: <VideoCameraIcon size={20} weight="fill" /> },
  { type: "sound", name: t`Sound`, icon: <MusicNoteIcon size={20} weight="fill" /> },
  { type: "file", name: t`File`, icon: <FileIcon size={20} weight="fill" /> },
  { type: "link", name: t`Link`, icon: <LinkIcon size={20} weight="bold" /> },
  { type: "embed", name: t`Embed`, icon: <BrowserIcon size={20} weight="fill" /> },
  { type: "sticker", name: t`Sticker`, icon: <StickerIcon size={20} weight="fill" /> },
];

/** Chooses what the messages must contain. */
export const HasFilter = observer(function HasFilter(props: { form: MobileChannelSearch; onDone: () => void }) {
  const { form } = props;
  return (
    <>
      <p className={styles.form}>
        <span className={styles.note}>{t`Show messages that contain:`}</span>
      </p>
      <Scroller>
        {getContentTypes().map(({ type, name, icon }) => {
          const isChosen = form.filters.has.includes(type);
          return (
            <button
              key={type}
              type="button"
              aria-pressed={isChosen}
              className={styles.choice}
              onClick={() => form.toggle("has", type)}
            >
              {icon}
              <span>{name}</span>
              {isChosen && <CheckIcon size={18} weight="bold" />}
            </button>
          );
        })}
      </Scroller>
      <div className={styles.form}>
        <Button onClick={props.onDone}>{t`Done`}</Button>
      </div>
    </>
  );
});
