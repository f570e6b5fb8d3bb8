import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from "react";
import { WindowStore } from "@/core/window/WindowStore";
import { swallowPress } from "../layers/swallowPress";
import { useLayer } from "../layers/useLayer";
import { usePressAnywhere } from "../layers/usePressAnywhere";
import type { ContextMenuEntry } from "./ContextMenuStore";
import { getMenuName } from "./getMenuName";
import styles from "./Menu.module.css";
import { MenuList } from "./MenuList";
import { focusFirstItem } from "./menuItems";
import { placeMenu } from "./placeMenu";

interface ContextMenuProps {
  menu: ContextMenuEntry;
  onClose: () => void;
  children: ReactNode;
}

export const ContextMenu = observer(function ContextMenu({ menu, onClose, children }: ContextMenuProps) {
  const list = useRef<HTMLDivElement>(null);
  const [name] = useState(() => getMenuName(menu));
  // Not modal: an inert page would lose the text selection that the menu offers to copy. The backdrop blocks presses.
  useLayer(list, { type: "contextmenu", onClose, returnFocus: menu.returnFocusRef });
  useEffect(() => {
    window.addEventListener("popstate", onClose);
    return () => window.removeEventListener("popstate", onClose);
  }, [onClose]);

  const { width, height } = WindowStore.windowSize;
  useLayoutEffect(() => {
    const element = list.current!;
    const size = { width: 0, height: 0 };
    function place() {
      // Keeps the largest size: a menu that loses an item must not move, or its submenu would leave the pointer.
      size.width = Math.max(size.width, element.offsetWidth);
      size.height = Math.max(size.height, element.offsetHeight);
      const { left, top } = placeMenu(menu, size, { width, height }, document.dir === "rtl");
      Object.assign(element.style, { left: `${left}px`, top: `${top}px` });
    }
    place();
    // The menu's items may change while it is open.
    const observer = new ResizeObserver(place);
    observer.observe(element);
    return () => observer.disconnect();
  }, [menu, width, height]);
  useLayoutEffect(() => focusFirstItem(list.current), []);

  usePressAnywhere((pressed) => {
    if (pressed.closest('[role="menu"]')) return;
    swallowPress();
    onClose();
  });

  return (
    // A landmark, because the menu is drawn outside of the page's landmarks.
    <section aria-label={t`Context menu`} onContextMenu={(event) => event.preventDefault()}>
      <div className={styles.backdrop} />
      <MenuList ref={list} aria-label={name}>
        {children}
      </MenuList>
    </section>
  );
});
