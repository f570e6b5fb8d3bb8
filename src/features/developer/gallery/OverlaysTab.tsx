/*
 * Shows what appears above the page: tooltips, toasts, dialogs, popouts, a bottom sheet and
 * context menus. Most samples just call a shared opener or wrap a button in a component, and keep
 * no state here; the sheet is the exception, with its open flag held in the tab. The context menu
 * comes from the parent as a single handler, which is passed to the menu buttons, the right-click
 * area and the long-press area. One confirmation is asked from the page, from a popout within a
 * popout and from the sheet, so a dialog can be tried above each of these layers.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { type MouseEvent, useState } from "react";
import { Button } from "@/uikit/buttons/Button";
import { LongPressable } from "@/uikit/buttons/LongPressable";
import { KeybindTooltipContent } from "@/uikit/keybinds/KeybindTooltipContent";
import { openAlert, openConfirm } from "@/uikit/modals/dialogs";
import { modal } from "@/uikit/modals/opener";
import { Popout } from "@/uikit/popouts/Popout";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./Gallery.module.css";
import { MenuButtons } from "./MenuButtons";
import { LONG_TEXT } from "./samples";

/**
 * A function, so that the names are translated at each render. With "as const" the rows stay
 * tuples and the first entry keeps its literal type, such as "top"; as a plain string it would not
 * fit a position that accepts just these four words.
 */
const getPositions = () =>
  [
    ["top", t`Top`, t`Top Tooltip`],
    ["right", t`Right`, t`Right Tooltip`],
    ["bottom", t`Bottom`, t`Bottom Tooltip`],
    ["left", t`Left`, t`Left Tooltip`],
  ] as const;

/**
 * Returns what openConfirm returns; the three buttons that call it drop the result with void, as
 * they have nothing to do after the answer.
 */
const askToDelete = () =>
  openConfirm({
    title: t`Delete “photos”?`,
    description: t`All messages in this channel will be removed for everyone. You can’t undo this.`,
    checkboxLabel: t`Tell everybody who wrote there`,
    primaryText: t`Delete channel`,
    // Nothing is deleted. The promise resolves after 500 milliseconds, so a caller that waits for
    // it has a short pending phase, like that of a request.
    onPrimary: () => new Promise((resolve) => setTimeout(resolve, 500)),
  });

/**
 * The import stands inside a function, so loading this tab does not load the dialog through this
 * line; that happens when the function is run. The opener is made once for the module, not again
 * on each render.
 */
const openLongDialog = modal(() => import("./GalleryModal"));

interface OverlaysTabProps {
  /**
   * Receives events of different origins: a click on the menu buttons, a right-click on the area,
   * and what LongPressable passes on after a long press. An implementation should not count on one
   * particular kind.
   */
  openContextMenu: (event: MouseEvent) => void;
}

export const OverlaysTab = observer(function OverlaysTab({ openContextMenu }: OverlaysTabProps) {
  // The sheet is controlled from here: the button sets the flag, and onClose has to clear it, or
  // isOpen would remain true after a request to close.
  const [isSheetOpen, setIsSheetOpen] = useState(false);

  // The openers are wrapped in arrow functions, which keeps the click event from reaching them as
  // an argument, and void marks their result as unused on purpose. The outer popout renders a
  // second one in its panel, and that one renders the button that asks, so three layers can lie
  // above each other. In the sheet the long text is repeated 16 times to give it plenty to scroll.
  // The right-click area is a real button, so it can be focused and the menu key of a keyboard
  // works on it too.
  return (
    <>
      <SettingsTabSubsection
        title={t`Tooltips`}
        description={t`Hover over buttons to see tooltips in different positions.`}
      >
        <div className={styles.row}>
          <Tooltip text={<KeybindTooltipContent label={t`I am a tooltip`} combo={{ key: "k", ctrlOrMeta: true }} />}>
            <Button>{t`Hover Me`}</Button>
          </Tooltip>
          {getPositions().map(([position, name, text]) => (
            <Tooltip key={position} text={text} position={position}>
              <Button variant="secondary">{name}</Button>
            </Tooltip>
          ))}
          <Tooltip text={t`Something is wrong`} type="error">
            <Button variant="secondary">{t`Warning`}</Button>
          </Tooltip>
          <Tooltip text={LONG_TEXT} size="large" maxWidth="xl" position="right" delay={500} isHoverable>
            <Button variant="secondary">{t`Card that stays`}</Button>
          </Tooltip>
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection title={t`Toasts`} description={t`Toasts appear in the top-center of the screen.`}>
        <div className={styles.row}>
          <Button onClick={() => ToastStore.createToast({ type: "success", children: t`Great Success!` })}>
            {t`Success`}
          </Button>
          <Button
            variant="danger-primary"
            onClick={() => ToastStore.createToast({ type: "error", children: t`Something went wrong.` })}
          >
            {t`Error`}
          </Button>
          <Button variant="secondary" onClick={() => ToastStore.createToast({ type: "info", children: LONG_TEXT })}>
            {t`Long notice`}
          </Button>
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection title={t`Dialogs, popouts and sheets`}>
        <div className={styles.row}>
          <Button variant="danger-primary" onClick={() => void askToDelete()}>
            {t`Ask first`}
          </Button>
          <Button
            variant="secondary"
            onClick={() => void openAlert({ title: t`Nothing happened`, message: t`This only tells you something.` })}
          >
            {t`Tell something`}
          </Button>
          <Button variant="secondary" onClick={() => void openLongDialog()}>
            {t`Long dialog`}
          </Button>
          <Popout
            ariaLabel={t`A popout`}
            render={() => (
              <div className={styles.panel}>
                <Popout
                  ariaLabel={t`A popout inside`}
                  position="right"
                  render={() => (
                    <div className={styles.panel}>
                      <p>{LONG_TEXT}</p>
                      <Button variant="danger-primary" onClick={() => void askToDelete()}>
                        {t`Ask from here`}
                      </Button>
                    </div>
                  )}
                >
                  <Button variant="secondary">{t`Open another`}</Button>
                </Popout>
              </div>
            )}
          >
            <Button variant="secondary">{t`Popout`}</Button>
          </Popout>
          <Popout
            ariaLabel={t`Opened by hovering`}
            hoverDelay={200}
            render={() => <p className={styles.panel}>{LONG_TEXT}</p>}
          >
            <Button variant="secondary">{t`Hover to open`}</Button>
          </Popout>
          <Button variant="secondary" onClick={() => setIsSheetOpen(true)}>
            {t`Sheet`}
          </Button>
          <BottomSheet title={t`Channel options`} isOpen={isSheetOpen} onClose={() => setIsSheetOpen(false)}>
            <div className={styles.stack}>
              <p>{t`It follows the finger.`}</p>
              <Button variant="danger-primary" onClick={() => void askToDelete()}>
                {t`Ask from the sheet`}
              </Button>
              <p>{`${LONG_TEXT}. `.repeat(16)}</p>
            </div>
          </BottomSheet>
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection
        title={t`Context Menus`}
        description={t`Context menus can be opened with left-click (on buttons) or right-click (on other elements). This demonstrates various menu items including checkboxes, radio buttons, sliders, and submenus.`}
      >
        <MenuButtons openContextMenu={openContextMenu} />
        <button type="button" className={styles.area} onContextMenu={openContextMenu}>
          {t`Right-click here to open the context menu`}
        </button>
        <LongPressable className={styles.area} pressedClassName={styles.pressed} onLongPress={openContextMenu}>
          {t`Hold a finger here to open the menu`}
        </LongPressable>
      </SettingsTabSubsection>
    </>
  );
});
