import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { DotsThreeIcon } from "@phosphor-icons/react/dist/csr/DotsThree";
import { observer } from "mobx-react-lite";
import { type CSSProperties, type ReactNode, useRef } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { NativeDragRegion } from "@/uikit/layout/NativeDragRegion";
import { ContextMenuStore } from "@/uikit/menus/ContextMenuStore";
import type { OpeningEvent } from "@/uikit/menus/openContextMenu";
import { useMenuTrigger } from "@/uikit/menus/useMenuTrigger";
import { classes } from "@/uikit/styles/classes";
import styles from "./MenuHeader.module.css";

interface MenuHeaderProps {
  title: string;
  /** Shown before the title. */
  badge?: ReactNode;
  banner?: { url: string; aspectRatio: number };
  onMenu: (event: OpeningEvent) => unknown;
  /** Called only on desktop. On phones, right-click and long press call `onMenu`. */
  onContextMenu: (event: OpeningEvent) => unknown;
}

/** The header of a community or of the favorites, which opens their menu. */
export const MenuHeader = observer(function MenuHeader(props: MenuHeaderProps) {
  const { title, badge, banner, onMenu } = props;
  const isPhone = MobileLayoutStore.enabled;
  const Heading = isPhone ? "h1" : "h2";
  const button = useRef<HTMLButtonElement>(null);
  const { isPressed, ...trigger } = useMenuTrigger(isPhone ? onMenu : props.onContextMenu);
  const isOpen = ContextMenuStore.contextMenu?.target === button.current && button.current !== null;

  return (
    <NativeDragRegion
      as="header"
      className={classes(styles.header, banner && styles.withBanner)}
      style={{ aspectRatio: banner?.aspectRatio } as CSSProperties}
    >
      {banner && <img className={styles.banner} src={banner.url} alt="" draggable={false} />}
      <Heading className={styles.heading}>
        <button
          {...trigger}
          ref={button}
          type="button"
          className={classes(styles.trigger, isPressed && styles.pressed)}
          aria-haspopup="menu"
          aria-expanded={isOpen}
          onClick={onMenu}
        >
          {badge}
          <span dir="auto" className={styles.title}>
            {title}
          </span>
          {isPhone ? (
            <DotsThreeIcon size={20} weight="bold" aria-hidden="true" />
          ) : (
            <CaretDownIcon size={16} weight="bold" className={styles.caret} aria-hidden="true" />
          )}
        </button>
      </Heading>
    </NativeDragRegion>
  );
});
