import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useLayoutEffect, useRef } from "react";
import { WindowStore } from "@/core/window/WindowStore";
import { swallowPress } from "../layers/swallowPress";
import { useLayer } from "../layers/useLayer";
import { usePressAnywhere } from "../layers/usePressAnywhere";
import { type ContextMenuEntry, ContextMenuStore } from "./ContextMenuStore";
import { MenuProvider } from "./MenuContext";
import { MenuList } from "./MenuList";
import { focusFirstItem } from "./menuItems";
import { placeMenu } from "./placeMenu";

const close = () => ContextMenuStore.close();

export const ContextMenu = observer(function ContextMenu({ menu }: { menu: ContextMenuEntry }) {
  const list = useRef<HTMLDivElement>(null);
  useLayer(list, { type: "contextmenu", isModal: true, onClose: close, returnFocus: menu.returnFocusRef });

  const { width, height } = WindowStore.windowSize;
  useLayoutEffect(() => {
    const element = list.current!;
    function place() {
      const size = { width: element.offsetWidth, height: element.offsetHeight };
      const { left, top } = placeMenu(menu, size, { width, height }, document.dir === "rtl");
      Object.assign(element.style, { left: `${left}px`, top: `${top}px` });
    }
    place();
    // Its items may change while it is open.
    const observer = new ResizeObserver(place);
    observer.observe(element);
    return () => observer.disconnect();
  }, [menu, width, height]);
  useLayoutEffect(() => focusFirstItem(list.current), []);

  usePressAnywhere((pressed) => {
    if (pressed.closest('[role="menu"]')) return;
    swallowPress();
    close();
  });

  return (
    <MenuList ref={list} aria-label={t`Context menu`} onContextMenu={(event) => event.preventDefault()}>
      <MenuProvider value={close}>{menu.render({ onClose: close })}</MenuProvider>
    </MenuList>
  );
});
