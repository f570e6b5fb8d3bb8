import { CaretRightIcon } from "@phosphor-icons/react/dist/csr/CaretRight";
import { type ReactNode, use, useRef } from "react";
import { createPortal } from "react-dom";
import { getReadingKey } from "../keybinds/getReadingKey";
import { useIsPresent } from "../layout/Presence";
import { LazyMenuSheet } from "./LazyMenuSheet";
import styles from "./Menu.module.css";
import { MenuContent } from "./MenuContent";
import { SubmenuContext, useCloseMenu, useIsMenuSheet } from "./MenuContext";
import { MenuGroup } from "./MenuGroup";
import { MenuItem } from "./MenuItem";
import { MenuRow, type MenuRowProps } from "./MenuRow";
import { Submenu } from "./Submenu";

interface MenuItemSubmenuProps extends MenuRowProps {
  label: ReactNode;
  /** Draws the submenu's items. Choosing one closes the whole menu, unless the item calls `closeSubmenu` instead. */
  render: (closeSubmenu: () => void) => ReactNode;
  /** Called on a click on the item. If absent, a click opens the submenu. In sheets, a row of the submenu calls it. */
  onTriggerSelect?: () => void;
}

export function MenuItemSubmenu({ label, render, onTriggerSelect, ...rest }: MenuItemSubmenuProps) {
  const trigger = useRef<HTMLButtonElement>(null);
  const [submenu, setSubmenu] = use(SubmenuContext);
  const closeMenu = useCloseMenu();
  const isSheet = useIsMenuSheet();
  const isDisabled = rest.disabled || Boolean(rest.disabledReason);
  // The submenu is portalled, so it doesn't fade with the menu and must unmount at once.
  const isPresent = useIsPresent();
  const isOpen = submenu !== null && submenu.trigger === trigger.current && !isDisabled && isPresent;
  const open = () => setSubmenu({ trigger: trigger.current!, takesFocus: true });
  const close = () => setSubmenu(null);

  return (
    <>
      <MenuRow
        {...rest}
        ref={trigger}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        trailing={<CaretRightIcon size={16} weight="bold" className={styles.caret} data-submenu-caret />}
        onKeyDown={({ key }) => getReadingKey(key) === "ArrowRight" && open()}
        onClick={(event) => {
          const isOnCaret = (event.target as Element).closest("[data-submenu-caret]");
          // In a sheet, any tap opens the submenu: there is no hover, and the caret is too small for a finger.
          if (!onTriggerSelect || isOnCaret || isSheet) {
            open();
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
          isOpen={isOpen}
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
        isOpen &&
        createPortal(
          <Submenu trigger={trigger.current!} takesFocus={submenu.takesFocus} onClose={close}>
            <MenuContent render={() => render(close)} />
          </Submenu>,
          document.body,
        )}
    </>
  );
}
