/*
 * Draws the sample buttons of the gallery from a table of groups, followed by a few sections
 * written out by hand. Each table entry holds the props of a button plus an optional toast text;
 * the render loop takes the text out, builds a click handler from it and spreads the rest onto
 * Button. The context menu opener arrives as a prop and goes both into the table, for one square
 * button, and to MenuButtons at the end. The tab keeps no state of its own.
 */
import { t } from "@lingui/core/macro";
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
import { observer } from "mobx-react-lite";
import type { MouseEvent } from "react";
import { Button, type ButtonProps } from "@/uikit/buttons/Button";
import { OrvaniteUpsell } from "@/uikit/indicators/OrvaniteUpsell";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import styles from "./Gallery.module.css";
import { MenuButtons } from "./MenuButtons";
import { LONG_TEXT, toastHandler } from "./samples";

/** A button, and what the toast says when it is pressed. */
type Demo = ButtonProps & { says?: string };

/**
 * Built by a function so that labels are translated on render and the More button can receive
 * openContextMenu. A group needs a title or a description, since the title, or else the
 * description, becomes its React key; the Right Icon and Both Sides groups rely on the
 * description. Within a group the labels must differ, because children, or aria-label when there
 * are no children, is the key of each button. Disabled, submitting and recording entries have no
 * says and so no toast to raise.
 */
const getGroups = (
  openContextMenu: (event: MouseEvent) => void,
): { title?: string; description?: string; buttons: Demo[] }[] => [
  {
    title: t`Button Variants`,
    description: t`Click any button to see toast notifications with feedback.`,
    buttons: [
      { children: t`Primary`, leftIcon: <PlusIcon size={16} weight="bold" />, says: t`Primary button clicked!` },
      { children: t`Secondary`, variant: "secondary", says: t`Secondary button clicked!` },
      { children: t`Danger Primary`, variant: "danger-primary", says: t`Danger primary clicked!` },
      { children: t`Danger Secondary`, variant: "danger-secondary", says: t`Danger secondary clicked!` },
    ],
  },
  {
    title: t`Disabled States`,
    buttons: [
      { children: t`Primary (Disabled)`, disabled: true },
      { children: t`Secondary (Disabled)`, variant: "secondary", disabled: true },
      { children: t`Danger (Disabled)`, variant: "danger-primary", disabled: true },
      { children: t`Danger Secondary (Disabled)`, variant: "danger-secondary", disabled: true },
    ],
  },
  {
    title: t`Button Sizes`,
    buttons: [
      { children: t`Regular Button`, leftIcon: <MegaphoneIcon size={16} />, says: t`Regular button clicked!` },
      { children: t`Small Button`, small: true, leftIcon: <MegaphoneIcon size={14} />, says: t`Small button clicked!` },
      {
        children: t`Small Secondary`,
        small: true,
        variant: "secondary",
        leftIcon: <GearIcon size={14} />,
        says: t`Small secondary clicked!`,
      },
      { children: t`Compact`, compact: true, variant: "secondary", says: t`Compact button clicked!` },
      { children: t`Super compact`, superCompact: true, variant: "secondary", says: t`Super compact button clicked!` },
    ],
  },
  {
    title: t`Buttons with Icons`,
    description: t`Left Icon`,
    buttons: [
      { children: t`Add Item`, leftIcon: <PlusIcon size={16} weight="bold" />, says: t`Add action!` },
      { children: t`Settings`, variant: "secondary", leftIcon: <GearIcon size={16} />, says: t`Settings opened!` },
      { children: t`Delete`, variant: "danger-primary", leftIcon: <TrashIcon size={16} />, says: t`Delete action!` },
      { children: t`Share`, leftIcon: <ShareFatIcon size={16} />, says: t`Share action!` },
    ],
  },
  {
    description: t`Right Icon`,
    buttons: [
      { children: t`Send`, rightIcon: <PaperPlaneRightIcon size={16} />, says: t`Message sent!` },
      { children: t`Copy Link`, variant: "secondary", rightIcon: <LinkIcon size={16} />, says: t`Link copied!` },
    ],
  },
  {
    description: t`Both Sides`,
    buttons: [
      {
        children: t`Create & Share`,
        leftIcon: <PlusIcon size={16} weight="bold" />,
        rightIcon: <ShareFatIcon size={16} />,
        says: t`Action with both icons!`,
      },
      {
        children: t`Save Favorite`,
        variant: "secondary",
        leftIcon: <HeartIcon size={16} />,
        rightIcon: <CheckIcon size={16} />,
        says: t`Saved!`,
      },
    ],
  },
  {
    title: t`Square Icon Buttons`,
    description: t`Compact buttons with just an icon, perfect for toolbars and action bars.`,
    buttons: [
      { "aria-label": t`Play`, square: true, icon: <PlayIcon size={20} />, says: t`Play!` },
      { "aria-label": t`Settings`, square: true, icon: <GearIcon size={20} />, says: t`Settings!` },
      {
        "aria-label": t`Bookmark`,
        square: true,
        variant: "secondary",
        icon: <BookmarkSimpleIcon size={20} />,
        says: t`Bookmarked!`,
      },
      { "aria-label": t`Heart`, square: true, variant: "secondary", icon: <HeartIcon size={20} />, says: t`Liked!` },
      {
        "aria-label": t`Delete`,
        square: true,
        variant: "danger-primary",
        icon: <TrashIcon size={20} />,
        says: t`Deleted!`,
      },
      {
        "aria-label": t`More`,
        square: true,
        icon: <DotsThreeIcon size={20} weight="bold" />,
        onClick: openContextMenu,
      },
    ],
  },
  {
    title: t`Long Text`,
    buttons: [{ children: LONG_TEXT, variant: "secondary", leftIcon: <GearIcon size={16} />, says: LONG_TEXT }],
  },
  {
    title: t`Loading States`,
    description: t`Buttons show a loading indicator when submitting is true.`,
    buttons: [
      { children: t`Submitting`, submitting: true },
      { children: t`Loading`, variant: "secondary", submitting: true },
      { children: t`Small Submitting`, small: true, submitting: true, leftIcon: <MegaphoneIcon size={14} /> },
      { children: t`Processing`, variant: "danger-primary", submitting: true },
      { children: t`Recording`, recording: true },
    ],
  },
];

/**
 * The opener is passed in rather than imported, so this tab needs no knowledge of the state that
 * the menu shows.
 */
interface ButtonsTabProps {
  /**
   * Takes the click event itself, so it can serve directly as an onClick, which is how the More
   * button uses it.
   */
  openContextMenu: (event: MouseEvent) => void;
}

/**
 * The order of props on Button matters: the spread comes after onClick, so an entry with its own
 * onClick, such as More, replaces the toast handler, while entries without one keep it. says is
 * taken out by the destructuring first, so it does not reach Button with the other props. In the
 * sections below the table, toastHandler is called during render and its return value is what
 * serves as the handler.
 */
export const ButtonsTab = observer(function ButtonsTab({ openContextMenu }: ButtonsTabProps) {
  return (
    <>
      {getGroups(openContextMenu).map(({ title, description, buttons }) => (
        <SettingsTabSubsection key={title ?? description} title={title} description={description}>
          <div className={styles.row}>
            {buttons.map(({ says, ...button }) => (
              <Button
                key={String(button.children ?? button["aria-label"])}
                onClick={() => {
                  // danger-primary and danger-secondary both start with "danger" and give an error
                  // toast. An entry without a variant yields undefined here, which counts as
                  // false, so Primary gives a success toast just as Secondary does.
                  const type = button.variant?.startsWith("danger") ? "error" : "success";
                  // An entry without says, such as Submitting, ends here with no toast, even if
                  // the button let the press through.
                  if (says) ToastStore.createToast({ type, children: says });
                }}
                {...button}
              />
            ))}
          </div>
        </SettingsTabSubsection>
      ))}
      <SettingsTabSubsection title={t`On Coloured Surfaces`}>
        <div className={styles.coloured}>
          <Button variant="inverted" onClick={toastHandler(t`Inverted button clicked!`)}>
            {t`Inverted`}
          </Button>
          <Button variant="inverted-outline" onClick={toastHandler(t`Inverted outline clicked!`)}>
            {t`Inverted Outline`}
          </Button>
          <Button variant="inverted" submitting>
            {t`Inverted Submitting`}
          </Button>
        </div>
        <OrvaniteUpsell onButtonClick={toastHandler(t`Orvanite opened!`)} onDismiss={toastHandler(t`Dismissed!`)}>
          {t`Upload up to 500 MB, and have a moving avatar.`}
        </OrvaniteUpsell>
      </SettingsTabSubsection>
      <SettingsTabSubsection
        title={t`Button with Context Menu`}
        description={t`Buttons can trigger context menus on click by passing the onClick event directly to openContextMenu.`}
      >
        <MenuButtons openContextMenu={openContextMenu} />
      </SettingsTabSubsection>
    </>
  );
});
