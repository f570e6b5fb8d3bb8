import { BookmarkSimpleIcon } from "@phosphor-icons/react/dist/csr/BookmarkSimple";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { DotsThreeIcon } from "@phosphor-icons/react/dist/csr/DotsThree";
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { HeartIcon } from "@phosphor-icons/react/dist/csr/Heart";
import { LinkIcon } from "@phosphor-icons/react/dist/csr/Link";
import { MegaphoneIcon } from "@phosphor-icons/react/dist/csr/Megaphone";
import { PaperPlaneRightIcon } from "@phosphor-icons/react/dist/csr/PaperPlaneRight";
import { PlayIcon } from "@phosphor-icons/react/dist/csr/Play";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { ShareFatIcon } from "@phosphor-icons/react/dist/csr/ShareFat";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import type { MouseEvent } from "react";
import { Button, type ButtonProps } from "@/uikit/buttons/Button";
import { OrvaniteUpsell } from "@/uikit/indicators/OrvaniteUpsell";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import styles from "./Gallery.module.css";
import { LONG_TEXT, say } from "./samples";

/** A button, and what the toast says when it is pressed. */
type Demo = ButtonProps & { says?: string };

const GROUPS: { title?: string; description?: string; buttons: Demo[] }[] = [
  {
    title: "Button Variants",
    description: "Click any button to see toast notifications with feedback.",
    buttons: [
      { children: "Primary", leftIcon: <PlusIcon size={16} weight="bold" />, says: "Primary button clicked!" },
      { children: "Secondary", variant: "secondary", says: "Secondary button clicked!" },
      { children: "Danger Primary", variant: "danger-primary", says: "Danger primary clicked!" },
      { children: "Danger Secondary", variant: "danger-secondary", says: "Danger secondary clicked!" },
    ],
  },
  {
    title: "Disabled States",
    buttons: [
      { children: "Primary (Disabled)", disabled: true },
      { children: "Secondary (Disabled)", variant: "secondary", disabled: true },
      { children: "Danger (Disabled)", variant: "danger-primary", disabled: true },
      { children: "Danger Secondary (Disabled)", variant: "danger-secondary", disabled: true },
    ],
  },
  {
    title: "Button Sizes",
    buttons: [
      { children: "Regular Button", leftIcon: <MegaphoneIcon size={16} />, says: "Regular button clicked!" },
      { children: "Small Button", small: true, leftIcon: <MegaphoneIcon size={14} />, says: "Small button clicked!" },
      {
        children: "Small Secondary",
        small: true,
        variant: "secondary",
        leftIcon: <GearIcon size={14} />,
        says: "Small secondary clicked!",
      },
      { children: "Compact", compact: true, variant: "secondary", says: "Compact button clicked!" },
      { children: "Super compact", superCompact: true, variant: "secondary", says: "Super compact button clicked!" },
    ],
  },
  {
    title: "Buttons with Icons",
    description: "Left Icon",
    buttons: [
      { children: "Add Item", leftIcon: <PlusIcon size={16} weight="bold" />, says: "Add action!" },
      { children: "Settings", variant: "secondary", leftIcon: <GearIcon size={16} />, says: "Settings opened!" },
      { children: "Delete", variant: "danger-primary", leftIcon: <TrashIcon size={16} />, says: "Delete action!" },
      { children: "Share", leftIcon: <ShareFatIcon size={16} />, says: "Share action!" },
    ],
  },
  {
    description: "Right Icon",
    buttons: [
      { children: "Send", rightIcon: <PaperPlaneRightIcon size={16} />, says: "Message sent!" },
      { children: "Copy Link", variant: "secondary", rightIcon: <LinkIcon size={16} />, says: "Link copied!" },
    ],
  },
  {
    description: "Both Sides",
    buttons: [
      {
        children: "Create & Share",
        leftIcon: <PlusIcon size={16} weight="bold" />,
        rightIcon: <ShareFatIcon size={16} />,
        says: "Action with both icons!",
      },
      {
        children: "Save Favorite",
        variant: "secondary",
        leftIcon: <HeartIcon size={16} />,
        rightIcon: <CheckIcon size={16} />,
        says: "Saved!",
      },
    ],
  },
  {
    title: "Square Icon Buttons",
    description: "Compact buttons with just an icon, perfect for toolbars and action bars.",
    buttons: [
      { "aria-label": "Play", square: true, icon: <PlayIcon size={20} />, says: "Play!" },
      { "aria-label": "Open settings", square: true, icon: <GearIcon size={20} />, says: "Settings!" },
      {
        "aria-label": "Bookmark",
        square: true,
        variant: "secondary",
        icon: <BookmarkSimpleIcon size={20} />,
        says: "Bookmarked!",
      },
      { "aria-label": "Heart", square: true, variant: "secondary", icon: <HeartIcon size={20} />, says: "Liked!" },
      {
        "aria-label": "Delete it",
        square: true,
        variant: "danger-primary",
        icon: <TrashIcon size={20} />,
        says: "Deleted!",
      },
    ],
  },
  {
    title: "Long Text",
    buttons: [{ children: LONG_TEXT, variant: "secondary", leftIcon: <GearIcon size={16} />, says: LONG_TEXT }],
  },
  {
    title: "Loading States",
    description: "Buttons show a loading indicator when submitting is true.",
    buttons: [
      { children: "Submitting", submitting: true },
      { children: "Loading", variant: "secondary", submitting: true },
      { children: "Small Submitting", small: true, submitting: true, leftIcon: <MegaphoneIcon size={14} /> },

      { children: "Processing", variant: "danger-primary", submitting: true },
      { children: "Recording", recording: true },
    ],
  },
];

interface ButtonsTabProps {
  openContextMenu: (event: MouseEvent) => void;
}

export function ButtonsTab({ openContextMenu }: ButtonsTabProps) {
  return (
    <>
      {GROUPS.map(({ title, description, buttons }) => (
        <SettingsTabSubsection key={title ?? description} title={title} description={description}>
          <div className={styles.row}>
            {buttons.map(({ says, ...button }) => (
              <Button
                key={String(button.children ?? button["aria-label"])}
                {...button}
                onClick={() => {
                  const type = button.variant?.startsWith("danger") ? "error" : "success";
                  if (says) ToastStore.createToast({ type, children: says });
                }}
              />
            ))}
          </div>
        </SettingsTabSubsection>
      ))}
      <SettingsTabSubsection title="On Coloured Surfaces">
        <div className={styles.coloured}>
          <Button variant="inverted" onClick={say("Inverted button clicked!")}>
            Inverted
          </Button>
          <Button variant="inverted-outline" onClick={say("Inverted outline clicked!")}>
            Inverted Outline
          </Button>
          <Button variant="inverted" submitting>
            Inverted Submitting
          </Button>
        </div>
        <OrvaniteUpsell onButtonClick={say("Orvanite opened!")} onDismiss={say("Dismissed!")}>
          Upload up to 500 MB, and have a moving avatar.
        </OrvaniteUpsell>
      </SettingsTabSubsection>
      <SettingsTabSubsection
        title="Button with Context Menu"
        description="Buttons can trigger context menus on click by passing the onClick event directly to openContextMenu."
      >
        <div className={styles.row}>
          <Button leftIcon={<DotsThreeIcon size={16} weight="bold" />} onClick={openContextMenu}>
            Open Menu
          </Button>
          <Button
            square
            icon={<DotsThreeIcon size={20} weight="bold" />}
            aria-label="Open Menu (icon)"
            onClick={openContextMenu}
          />
        </div>
      </SettingsTabSubsection>
    </>
  );
}
