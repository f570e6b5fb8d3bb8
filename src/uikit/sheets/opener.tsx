import type { ComponentType } from "react";
import { useCloseModal } from "../modals/ModalContext";
import { ModalStore } from "../modals/ModalStore";
import { createOverlayLoader, type Load } from "../util/loading";
import { InOverlayRootContext } from "./InOverlayRootContext";

interface SheetState {
  isOpen: boolean;
  onClose: () => void;
}

function SheetEntry<Props extends SheetState>({ Component, props }: { Component: ComponentType<Props>; props: Props }) {
  return (
    <InOverlayRootContext value={true}>
      <Component {...props} isOpen onClose={useCloseModal()} />
    </InOverlayRootContext>
  );
}

/**
 * `sheet(() => import("./features/channel/ChannelSheet"))` returns a function that opens the module's only export: a
 * component that passes its `isOpen` and `onClose` to a `BottomSheet`.
 */
export function sheet<Props extends SheetState>(load: Load<Props>, { key }: { key?: string } = {}) {
  const open = createOverlayLoader(load);
  return (props: Omit<Props, keyof SheetState>) =>
    open(props, (Component) => {
      ModalStore.push(<SheetEntry Component={Component} props={props as Props} />, { key, isBackground: true });
    });
}
