/*
 * Shows a shorter form of the demo menu as a bottom sheet, described by groups of data objects
 * instead of child elements. The beta checkbox, the mode and the opacity come from the same
 * GalleryState fields that GalleryMenu uses, so a change in one appears in the other.
 */
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import { MenuBottomSheet } from "@/uikit/sheets/MenuBottomSheet";
import type { GalleryState } from "./GalleryState";

export const GalleryMenuSheet = observer(function GalleryMenuSheet({ state }: { state: GalleryState }) {
  const close = () => state.set({ isMenuSheetOpen: false });
  return (
    <MenuBottomSheet
      title="Demo"
      isOpen={state.isMenuSheetOpen}
      onClose={close}
      groups={[
        {
          items: [
            { label: "Settings", icon: <GearIcon size={22} />, onClick: close },
            { label: "Pin for everybody", disabled: true, onClick: close },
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
            // mode is the raw key, not the label, so the entry labelled "Mode B" stores "b".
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
              // Rounds for the label alone: 42.4 reads "42%".
              onFormat: (value) => `${Math.round(value)}%`,
              // setSlider does its own rounding, so the stored value is a whole number too.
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
              onClick: close,
            },
          ],
        },
      ]}
    />
  );
});
