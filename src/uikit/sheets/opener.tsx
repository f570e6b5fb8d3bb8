import type { ComponentType } from "react";
import { useCloseModal } from "../modals/ModalContext";
import { ModalStore } from "../modals/ModalStore";
import { createOverlayLoader, type Load } from "../util/loading";
import { SheetEntryContext } from "./SheetContext";

interface SheetState {
  isOpen: boolean;
  onClose: () => void;
}

function SheetEntry<Props extends SheetState>({ Component, props }: { Component: ComponentType<Props>; props: Props }) {
  return (
    <SheetEntryContext value={true}>
      <Component {...props} isOpen onClose={useCloseModal()} />
    </SheetEntryContext>
  );
}

/**
 * `sheet(() => import("./features/channel/ChannelSheet"))` makes the function that opens the sheet which this module
 * exports: a component that hands its `isOpen` and `onClose` on to a `BottomSheet`.
 */
export function sheet<Props extends SheetState>(load: Load<Props>, { key }: { key?: string } = {}) {
  const open = createOverlayLoader(load);
  return (props: Omit<Props, keyof SheetState>) =>
    open(props, (Component) => {
      ModalStore.push(<SheetEntry Component={Component} props={props as Props} />, { key, isBackground: true });
    });
}
