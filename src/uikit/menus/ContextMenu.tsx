import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useLayoutEffect, useRef } from "react";
import { swallowPress } from "../layers/swallowPress";
import { useLayer } from "../layers/useLayer";
import { type ContextMenuEntry, ContextMenuStore } from "./ContextMenuStore";
import { MenuProvider } from "./MenuContext";
import { MenuList } from "./MenuList";
import { focusFirstItem } from "./menuItems";
import { placeMenu } from "./placeMenu";

const close = () => ContextMenuStore.close();

export const ContextMenu = observer(function ContextMenu({ menu }: { menu: ContextMenuEntry }) {
  const list = useRef<HTMLDivElement>(null);
  useLayer(list, { type: "contextmenu", isModal: true, onClose: close, returnFocus: menu.returnFocusRef });

  useLayoutEffect(() => {
    const element = list.current!;
    const { left, top } = placeMenu(
      menu,
      { width: element.offsetWidth, height: element.offsetHeight },
      { width: window.innerWidth, height: window.innerHeight },
    );
    Object.assign(element.style, { left: `${left}px`, top: `${top}px` });
    focusFirstItem(element);
  }, [menu]);

  useEffect(() => {
    const handlePointerDown = ({ target }: PointerEvent) => {
      if ((target as Element).closest('[role="menu"]')) return;
      swallowPress();
      close();
    };
    document.addEventListener("pointerdown", handlePointerDown, true);
    return () => document.removeEventListener("pointerdown", handlePointerDown, true);
  }, []);

  return (
    <MenuList ref={list} aria-label={t`Context menu`} onContextMenu={(event) => event.preventDefault()}>
      <MenuProvider value={close}>{menu.render({ onClose: close })}</MenuProvider>
    </MenuList>
  );
});
