import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { type ReactNode, useEffect, useRef } from "react";
import { getReadingKey } from "../keybinds/getReadingKey";
import { useLayer } from "../layers/useLayer";
import { usePlacement } from "../layers/usePlacement";
import { MenuList } from "./MenuList";
import { focusFirstItem } from "./menuItems";

// The menu's border and padding, in pixels. Aligns the first item with the one that opened the submenu.
const FRAME = 7;

interface SubmenuProps {
  trigger: HTMLElement;
  takesFocus: boolean;
  onClose: () => void;
  children: ReactNode;
}

export const Submenu = observer(function Submenu({ trigger, takesFocus, onClose, children }: SubmenuProps) {
  const list = useRef<HTMLDivElement>(null);
  useLayer(list, { type: "contextmenu", onClose, takesFocus });
  usePlacement(trigger, list, {
    placement: "right-start",
    offset: FRAME - 2,
    crossOffset: -FRAME,
    padding: 12,
  });
  useEffect(() => {
    if (takesFocus) focusFirstItem(list.current);
  }, [takesFocus]);

  return (
    <section
      aria-label={t`Submenu`}
      onKeyDown={(event) => {
        event.stopPropagation();
        if (getReadingKey(event.key) === "ArrowLeft") onClose();
      }}
    >
      <MenuList ref={list} aria-label={trigger.textContent || t`Submenu`}>
        {children}
      </MenuList>
    </section>
  );
});
