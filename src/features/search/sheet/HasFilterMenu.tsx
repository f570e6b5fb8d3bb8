import { t } from "@lingui/core/macro";
import { BrowserIcon } from "@phosphor-icons/react/dist/csr/Browser";
import { FileIcon } from "@phosphor-icons/react/dist/csr/File";
import { ImageIcon } from "@phosphor-icons/react/dist/csr/Image";
import { LinkIcon } from "@phosphor-icons/react/dist/csr/Link";
import { MusicNoteIcon } from "@phosphor-icons/react/dist/csr/MusicNote";
import { StickerIcon } from "@phosphor-icons/react/dist/csr/Sticker";
import { VideoCameraIcon } from "@phosphor-icons/react/dist/csr/VideoCamera";
import { observer } from "mobx-react-lite";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";
import { MenuSheetHeader } from "@/uikit/menus/MenuSheetHeader";
import type { MobileChannelSearch } from "./MobileChannelSearch";
import styles from "./sheet.module.css";

const getContentTypes = () => [
  { type: "image", name: t`Image`, icon: <ImageIcon weight="fill" /> },
  { type: "video", name: t`Video`, icon: <VideoCameraIcon weight="fill" /> },
  { type: "sound", name: t`Sound`, icon: <MusicNoteIcon weight="fill" /> },
  { type: "file", name: t`File`, icon: <FileIcon weight="fill" /> },
  { type: "link", name: t`Link`, icon: <LinkIcon weight="bold" /> },
  { type: "embed", name: t`Embed`, icon: <BrowserIcon weight="fill" /> },
  { type: "sticker", name: t`Sticker`, icon: <StickerIcon weight="fill" /> },
];

export const HasFilterMenu = observer(function HasFilterMenu({ form }: { form: MobileChannelSearch }) {
  return (
    <>
      <MenuSheetHeader>
        <p className={styles.note}>{t`Show messages that contain:`}</p>
      </MenuSheetHeader>
      <MenuGroup>
        {getContentTypes().map(({ type, name, icon }) => (
          <MenuItemCheckbox
            key={type}
            icon={icon}
            checked={form.filters.has.includes(type)}
            onChange={() => form.toggle("has", type)}
          >
            {name}
          </MenuItemCheckbox>
        ))}
      </MenuGroup>
      <MenuGroup>
        <MenuItem>{t`Done`}</MenuItem>
      </MenuGroup>
    </>
  );
});
