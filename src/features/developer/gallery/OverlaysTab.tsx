import { DotsThreeIcon } from "@phosphor-icons/react/dist/csr/DotsThree";
import { type MouseEvent, useState } from "react";
import { openAlert, openConfirm } from "@/open/dialogs";
import { Button } from "@/uikit/buttons/Button";
import { LongPressable } from "@/uikit/buttons/LongPressable";
import { KeybindTooltipContent } from "@/uikit/keybinds/KeybindTooltipContent";
import { modal } from "@/uikit/modals/opener";
import { Popout } from "@/uikit/popouts/Popout";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./Gallery.module.css";
import { LONG_TEXT } from "./samples";

const POSITIONS = [
  ["top", "Top"],
  ["right", "Right"],
  ["bottom", "Bottom"],
  ["left", "Left"],
] as const;

const askToDelete = () =>
  openConfirm({
    title: "Delete “photos”?",
    description: "All messages in this channel will be removed for everyone. You can’t undo this.",
    checkboxLabel: "Tell everybody who wrote there",
    primaryText: "Delete channel",
    onPrimary: () => new Promise((resolve) => setTimeout(resolve, 500)),
  });

const openLongDialog = modal(() => import("./GalleryModal"));

interface OverlaysTabProps {
  openContextMenu: (event: MouseEvent) => void;
}

export function OverlaysTab({ openContextMenu }: OverlaysTabProps) {
  const [isSheetOpen, setIsSheetOpen] = useState(false);

  return (
    <>
      <SettingsTabSubsection title="Tooltips" description="Hover over buttons to see tooltips in different positions.">
        <div className={styles.row}>
          <Tooltip text={<KeybindTooltipContent label="I am a tooltip" combo={{ key: "k", ctrlOrMeta: true }} />}>
            <Button>Hover Me</Button>
          </Tooltip>
          {POSITIONS.map(([position, name]) => (
            <Tooltip key={position} text={`${name} Tooltip`} position={position}>
              <Button variant="secondary">{name}</Button>
            </Tooltip>
          ))}
          <Tooltip text="Something is wrong" type="error">
            <Button variant="secondary">error</Button>
          </Tooltip>
          <Tooltip text={LONG_TEXT} size="large" maxWidth="xl" position="right" delay={500} isHoverable>
            <Button variant="secondary">Card that stays</Button>
          </Tooltip>
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection title="Toasts" description="Toasts appear in the top-center of the screen.">
        <div className={styles.row}>
          <Button onClick={() => ToastStore.createToast({ type: "success", children: "Great Success!" })}>
            Success
          </Button>
          <Button
            variant="danger-primary"
            onClick={() => ToastStore.createToast({ type: "error", children: "Something went wrong." })}
          >
            Error
          </Button>
          <Button variant="secondary" onClick={() => ToastStore.createToast({ type: "info", children: LONG_TEXT })}>
            Long notice
          </Button>
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection title="Dialogs, popouts and sheets">
        <div className={styles.row}>
          <Button variant="danger-primary" onClick={() => void askToDelete()}>
            Ask first
          </Button>
          <Button
            variant="secondary"
            onClick={() => void openAlert({ title: "Nothing happened", message: "This only tells you something." })}
          >
            Tell something
          </Button>
          <Button variant="secondary" onClick={() => void openLongDialog()}>
            Long dialog
          </Button>
          <Popout
            ariaLabel="A popout"
            render={() => (
              <div className={styles.panel}>
                <Popout
                  ariaLabel="A popout inside"
                  position="right"
                  render={() => (
                    <div className={styles.panel}>
                      <p>{LONG_TEXT}</p>
                      <Button variant="danger-primary" onClick={() => void askToDelete()}>
                        Ask from here
                      </Button>
                    </div>
                  )}
                >
                  <Button variant="secondary">Open another</Button>
                </Popout>
              </div>
            )}
          >
            <Button variant="secondary">Popout</Button>
          </Popout>
          <Popout
            ariaLabel="Opened by hovering"
            hoverDelay={200}
            render={() => <p className={styles.panel}>{LONG_TEXT}</p>}
          >
            <Button variant="secondary">Hover to open</Button>
          </Popout>
          <Button variant="secondary" onClick={() => setIsSheetOpen(true)}>
            Sheet
          </Button>
          <BottomSheet title="Channel options" isOpen={isSheetOpen} onClose={() => setIsSheetOpen(false)}>
            <div className={styles.stack}>
              <p>It follows the finger.</p>
              <Button variant="danger-primary" onClick={() => void askToDelete()}>
                Ask from the sheet
              </Button>
              <p>{`${LONG_TEXT}. `.repeat(16)}</p>
            </div>
          </BottomSheet>
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection
        title="Context Menus"
        description="Context menus can be opened with left-click (on buttons) or right-click (on other elements). This demonstrates various menu items including checkboxes, radio buttons, sliders, and submenus."
      >
        <div className={styles.row}>
          <Button leftIcon={<DotsThreeIcon size={16} weight="bold" />} onClick={openContextMenu}>
            Show the menu
          </Button>
        </div>
        <button type="button" className={styles.area} onContextMenu={openContextMenu}>
          Right-click here to open the context menu
        </button>
        <LongPressable className={styles.area} pressedClassName={styles.pressed} onLongPress={openContextMenu}>
          Hold a finger here to open the menu
        </LongPressable>
      </SettingsTabSubsection>
    </>
  );
}
