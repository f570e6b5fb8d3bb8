import { CaretRightIcon } from "@phosphor-icons/react/dist/csr/CaretRight";
import { type KeyboardEvent, type ReactNode, useEffect, useRef, useState } from "react";
import { createPortal } from "react-dom";
import { getReadingKey } from "../keybinds/getReadingKey";
import { useIsPresent } from "../layout/Presence";
import { LazyMenuSheet } from "./LazyMenuSheet";
import styles from "./Menu.module.css";
import { MenuContent } from "./MenuContent";
import { useCloseMenu, useIsMenuSheet } from "./MenuContext";
import { MenuGroup } from "./MenuGroup";
import { MenuItem } from "./MenuItem";
import { MenuRow, type MenuRowProps } from "./MenuRow";
import { Submenu } from "./Submenu";

// Delays that let the pointer cross other items on its way into the submenu.
const OPEN_MS = 80;
const CLOSE_MS = 400;

interface MenuItemSubmenuProps extends MenuRowProps {
  label: ReactNode;
  /** Draws the submenu's items. Choosing one closes the whole menu, unless the item calls `closeSubmenu` instead. */
  render: (closeSubmenu: () => void) => ReactNode;
  /** Called on a click on the item. If absent, a click opens the submenu. In sheets, a row of the submenu calls it. */
  onTriggerSelect?: () => void;
}

export function MenuItemSubmenu({ label, render, onTriggerSelect, ...rest }: MenuItemSubmenuProps) {
  const [openedBy, setOpenedBy] = useState<"pointer" | "key" | null>(null);
  const trigger = useRef<HTMLButtonElement>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const closeMenu = useCloseMenu();
  const isSheet = useIsMenuSheet();
  const close = () => setOpenedBy(null);
  const isDisabled = rest.disabled || Boolean(rest.disabledReason);
  // The submenu is portalled, so it doesn't fade with the menu and must unmount at once.
  const isPresent = useIsPresent();
  useEffect(() => () => clearTimeout(timer.current), []);

  function setSoon(next: "pointer" | null, delay: number) {
    clearTimeout(timer.current);
    if (isDisabled || isSheet) return;
    timer.current = setTimeout(() => setOpenedBy((now) => (next && now) || next), delay);
  }

  /** While another submenu is open, the pointer may be on its way there, so this one opens only where it rests. */
  function handlePointerMove() {
    const menu = trigger.current?.closest("[role=menu]");
    if (!openedBy && menu?.querySelector("[aria-expanded=true]")) setSoon("pointer", OPEN_MS);
  }

  /** Cancels the close timer when the focus moves between the item and its submenu. */
  function handleFocus() {
    if (openedBy) clearTimeout(timer.current);
  }

  function handleKeyDown(event: KeyboardEvent) {
    if (event.target !== trigger.current || getReadingKey(event.key) !== "ArrowRight" || isDisabled) return;
    event.stopPropagation();
    clearTimeout(timer.current);
    setOpenedBy("key");
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only handles events of the item and its submenu
    <div
      onPointerEnter={() => setSoon("pointer", OPEN_MS)}
      onPointerMove={handlePointerMove}
      onPointerLeave={() => setSoon(null, CLOSE_MS)}
      onFocus={handleFocus}
      onBlur={() => openedBy && setSoon(null, CLOSE_MS)}
      onKeyDown={handleKeyDown}
    >
      <MenuRow
        {...rest}
        ref={trigger}
        aria-haspopup="menu"
        aria-expanded={openedBy !== null}
        trailing={<CaretRightIcon size={16} weight="bold" className={styles.caret} data-submenu-caret />}
        onClick={(event) => {
          const isOnCaret = (event.target as Element).closest("[data-submenu-caret]");
          // In a sheet, any tap opens the submenu: there is no hover, and the caret is too small for a finger.
          if (!onTriggerSelect || isOnCaret || isSheet) {
            setOpenedBy("key");
            return;
          }
          onTriggerSelect();
          closeMenu();
        }}
      >
        {label}
      </MenuRow>
      {isSheet && (
        <LazyMenuSheet
          backdropOpacity={0}
          isOpen={openedBy !== null && isPresent}
          title={label}
          name={trigger.current?.textContent ?? ""}
          onClose={close}
        >
          {onTriggerSelect && (
            <MenuGroup>
              <MenuItem icon={rest.icon} danger={rest.danger} onClick={onTriggerSelect}>
                {label}
              </MenuItem>
            </MenuGroup>
          )}
          <MenuContent render={() => render(close)} />
        </LazyMenuSheet>
      )}
      {!isSheet &&
        openedBy &&
        isPresent &&
        createPortal(
          <Submenu trigger={trigger.current!} takesFocus={openedBy === "key"} onClose={close}>
            <MenuContent render={() => render(close)} />
          </Submenu>,
          document.body,
        )}
    </div>
  );
}
