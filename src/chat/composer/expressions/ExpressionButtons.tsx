import { t } from "@lingui/core/macro";
import { GifIcon } from "@phosphor-icons/react/dist/csr/Gif";
import { ImageSquareIcon } from "@phosphor-icons/react/dist/csr/ImageSquare";
import { SmileyIcon } from "@phosphor-icons/react/dist/csr/Smiley";
import { StickerIcon } from "@phosphor-icons/react/dist/csr/Sticker";
import { observer } from "mobx-react-lite";
import { type ComponentProps, type RefObject, useRef } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { isPremiumUpsellAllowed } from "@/open/premium";
import { canAttachFiles } from "@/stores/channels/canAttachFiles";
import { ExpressionPickerStore } from "@/stores/expressions/ExpressionPickerStore";
import { isSecondHalf } from "@/uikit/layers/isSecondHalf";
import { classes } from "@/uikit/styles/classes";
import type { SendButtonProps } from "../buttons/SendButton";
import { TextareaButton } from "../buttons/TextareaButton";
import styles from "../buttons/TextareaButtons.module.css";
import { hasPendingMedia } from "../sending/submitDraft";
import { GiftButton } from "./GiftButton";
import { useComposerSelectEvents } from "./useComposerSelectEvents";
import { useExpressionPickerPopout } from "./useExpressionPickerPopout";

// @icon-weights bold fill

const getButtons = () =>
  [
    { tab: "gifs", name: t`GIFs`, icon: GifIcon, setting: "showGifButton", action: "toggle_gif_picker" },
    { tab: "memes", name: t`Media`, icon: ImageSquareIcon, setting: "showMemesButton", action: "toggle_memes_picker" },
    {
      tab: "stickers",
      name: t`Stickers`,
      icon: StickerIcon,
      setting: "showStickersButton",
      action: "toggle_sticker_picker",
    },
    { tab: "emojis", name: t`Emojis`, icon: SmileyIcon, setting: "showEmojiButton", action: "toggle_emoji_picker" },
  ] as const;

/** The gift button, and a button for each tab of the picker. The picker opens here even if its buttons are hidden. */
export const ExpressionButtons = observer(function ExpressionButtons(props: SendButtonProps) {
  const { channel, editor, edit } = props;
  const anchor = useRef<HTMLDivElement>(null);
  useExpressionPickerPopout(channel.id, editor, anchor, edit !== undefined);
  useComposerSelectEvents(channel, editor);
  const openTab = ExpressionPickerStore.getOpenTab(channel.id);
  const isPhone = MobileLayoutStore.enabled;
  const hasGift = AccessibilityStore.showGiftButton && isPremiumUpsellAllowed() && !edit;
  const isGiftHidden = isPhone && (editor.hasContent || hasPendingMedia(channel.id));

  const latest = useRef(props);
  latest.current = props;

  return (
    <div ref={anchor} className={styles.buttons}>
      <Buttons
        latest={latest}
        openTab={openTab}
        hasGift={hasGift}
        isGiftHidden={isGiftHidden}
        isEmojiOnly={isPhone || edit !== undefined}
        hasMediaButton={canAttachFiles(channel)}
      />
    </div>
  );
});

interface ButtonsProps {
  latest: RefObject<SendButtonProps>;
  openTab: string | null;
  hasGift: boolean;
  /** Hides the gift button on phones while the composer has content, to leave more room for the text. */
  isGiftHidden: boolean;
  isEmojiOnly: boolean;
  hasMediaButton: boolean;
}

/** Gets the channel only through `latest`, so that a channel switch doesn't render the buttons again. */
const Buttons = observer(function Buttons(props: ButtonsProps) {
  const { latest, openTab, hasGift, isGiftHidden, isEmojiOnly, hasMediaButton } = props;
  const menuTrigger: ComponentProps<"button"> = {
    onPointerDown: (event) => latest.current.menuTrigger.onPointerDown?.(event),
    onContextMenu: (event) => latest.current.menuTrigger.onContextMenu?.(event),
  };
  return (
    <>
      {hasGift && (
        <GiftButton {...menuTrigger} className={classes(styles.wide, styles.gift, isGiftHidden && styles.away)} />
      )}
      {getButtons().map(
        ({ tab, name, icon, setting, action }) =>
          AccessibilityStore[setting] &&
          (tab === "emojis" || !isEmojiOnly) &&
          (tab !== "memes" || hasMediaButton) && (
            <TextareaButton
              {...menuTrigger}
              key={tab}
              icon={icon}
              label={name}
              keybindAction={action}
              isSelected={openTab === tab}
              aria-haspopup="dialog"
              aria-expanded={openTab === tab}
              data-expression-picker-tab={tab}
              className={tab === "emojis" ? undefined : styles.wide}
              // A double click would close the picker again.
              onClick={(event) => isSecondHalf(event) || ExpressionPickerStore.toggle(latest.current.channel.id, tab)}
            />
          ),
      )}
    </>
  );
});
