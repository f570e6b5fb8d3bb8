import { DotsThreeIcon } from "@phosphor-icons/react/dist/csr/DotsThree";
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import { type MouseEvent, useState } from "react";
import { openAlert, openConfirm } from "@/open";
import { Button } from "@/uikit/Button";
import { KeybindTooltipContent } from "@/uikit/KeybindTooltipContent";
import { Popout } from "@/uikit/popouts/Popout";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { MenuBottomSheet } from "@/uikit/sheets/MenuBottomSheet";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./Gallery.module.css";
import type { GalleryState } from "./GalleryState";

const POSITIONS = ["top", "right", "bottom", "left"] as const;

const askToDelete = () =>
  openConfirm({
    title: "Delete “photos”?",
    description: "All messages in this channel will be removed for everyone. You can’t undo this.",
    checkboxLabel: "Tell everybody who wrote there",
    primaryText: "Delete channel",
    onPrimary: () => new Promise((resolve) => setTimeout(resolve, 500)),
  });

interface OverlaysTabProps {
  state: GalleryState;
  openContextMenu: (event: MouseEvent) => void;
}

export const OverlaysTab = observer(function OverlaysTab({ state, openContextMenu }: OverlaysTabProps) {
  const [isSheetOpen, setIsSheetOpen] = useState(false);
  const [isMenuOpen, setIsMenuOpen] = useState(false);

  return (
    <>
      <SettingsTabSubsection title="Tooltips" description="Hover over buttons to see tooltips in different positions.">
        <div className={styles.row}>
          <Tooltip text={<KeybindTooltipContent label="I am a tooltip" combo={{ key: "k", ctrlOrMeta: true }} />}>
            <Button>Hover Me</Button>
          </Tooltip>
          {POSITIONS.map((position) => (
            <Tooltip
              key={position}
              text={`On the ${position}, with more words than fit on one line`}
              position={position}
            >
              <Button variant="secondary">{position}</Button>
            </Tooltip>
          ))}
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
          <Popout
            ariaLabel="A popout"
            render={() => (
              <div className={styles.sample}>
                <Popout
                  ariaLabel="A popout inside"
                  position="right"
                  render={() => (
                    <div className={styles.sample}>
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
          <Button variant="secondary" onClick={() => setIsSheetOpen(true)}>
            Sheet
          </Button>
          <Button variant="secondary" onClick={() => setIsMenuOpen(true)}>
            Menu of phones
          </Button>
          <MenuBottomSheet
            title="Demo"
            isOpen={isMenuOpen}
            onClose={() => setIsMenuOpen(false)}
            groups={[
              {
                items: [
                  { label: "Settings", icon: <GearIcon size={22} />, onClick: () => setIsMenuOpen(false) },
                  {
                    label: "Enable Beta Feature",
                    checked: state.hasBeta,
                    onChange: (hasBeta: boolean) => state.set({ hasBeta }),
                  },
                ],
              },
              {
                items: ["a", "b"].map((mode) => ({
                  label: `Mode ${mode.toUpperCase()}`,
                  selected: state.mode === mode,
                  onSelect: () => state.set({ mode }),
                })),
              },
              {
                items: [
                  {
                    label: "Opacity",
                    value: state.sliders[0]!,
                    minValue: 0,
                    maxValue: 100,
                    onFormat: (value) => `${Math.round(value)}%`,
                    onChange: (value: number) => state.setSlider(0, value),
                  },
                ],
              },
              {
                items: [
                  {
                    label: "Delete",
                    danger: true,
                    icon: <TrashIcon size={22} />,
                    onClick: () => setIsMenuOpen(false),
                  },
                ],
              },
            ]}
          />
          <BottomSheet title="Channel options" isOpen={isSheetOpen} onClose={() => setIsSheetOpen(false)}>
            <p>It follows the finger.</p>
            <Button variant="danger-primary" onClick={() => void askToDelete()}>
              Ask from the sheet
            </Button>
          </BottomSheet>
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection
        title="Context Menus"
        description="Context menus can be opened with left-click (on buttons) or right-click (on other elements)."
      >
        <div className={styles.row}>
          <Button leftIcon={<DotsThreeIcon size={16} weight="bold" />} onClick={openContextMenu}>
            Show the menu
          </Button>
        </div>
        <button type="button" className={styles.area} onContextMenu={openContextMenu}>
          Right-click here to open the context menu
        </button>
      </SettingsTabSubsection>
    </>
  );
});
