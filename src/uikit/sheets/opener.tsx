import type { ComponentType } from "react";
import { useCloseModal } from "../modals/ModalContext";
import { ModalStore } from "../modals/ModalStore";
import { type Load, loadComponent } from "../util/loadComponent";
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
export function sheet<Props extends SheetState>(load: Load<Props>) {
  return async (props: Omit<Props, keyof SheetState>): Promise<void> => {
    const Component = await loadComponent(load);
    if (Component) ModalStore.push(<SheetEntry Component={Component} props={props as Props} />, { isBackground: true });
  };
}
