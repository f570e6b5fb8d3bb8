import { t } from "@lingui/core/macro";
import { CaretRightIcon } from "@phosphor-icons/react/dist/csr/CaretRight";
import { DotsThreeVerticalIcon } from "@phosphor-icons/react/dist/csr/DotsThreeVertical";
import { observer } from "mobx-react-lite";
import { type ReactNode, useDeferredValue } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { OpeningEvent } from "@/uikit/menus/openContextMenu";
import { useMenuTrigger } from "@/uikit/menus/useMenuTrigger";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./SettingsMemberList.module.css";

export const MEMBER_ROW_HEIGHT = 60;
/** Scrolling moves one button after the other under the pointer, and none of them should open its tooltip. */
export const ROW_TOOLTIP_DELAY_MS = 300;

interface SettingsMemberRowProps {
  avatar: ReactNode;
  name: string;
  tag: string;
  /** Follows the name. */
  badge?: ReactNode;
  /** Buttons before "More options", on desktop. */
  actions?: ReactNode;
  onMenu: (event: OpeningEvent) => unknown;
}

/** A user in the members or bans tab. On phones, the whole row opens the menu. */
export const SettingsMemberRow = observer(function SettingsMemberRow({
  avatar,
  name,
  tag,
  badge,
  actions,
  onMenu,
}: SettingsMemberRowProps) {
  const { isPressed, ...trigger } = useMenuTrigger(onMenu);
  // A fast scroll mounts a whole screen of rows in one frame. The buttons are half of that work, so they render later.
  const hasButtons = useDeferredValue(true, false);
  const person = (
    <>
      {avatar}
      <span className={styles.names}>
        <span className={styles.nameLine}>
          <bdi className={styles.name}>{name}</bdi>
          {badge}
        </span>
        <span className={styles.tag}>{tag}</span>
      </span>
    </>
  );
  if (MobileLayoutStore.enabled) {
    return (
      <button
        type="button"
        aria-haspopup="menu"
        className={styles.row}
        data-pressed={isPressed}
        onClick={onMenu}
        {...trigger}
      >
        {person}
        <CaretRightIcon size={18} weight="bold" className={styles.chevron} />
      </button>
    );
  }
  return (
    <div className={styles.row} {...trigger}>
      {person}
      {hasButtons && actions}
      {hasButtons && (
        <Tooltip text={t`More options`} delay={ROW_TOOLTIP_DELAY_MS}>
          <button
            type="button"
            aria-label={t`More options`}
            aria-haspopup="menu"
            className={styles.more}
            onClick={onMenu}
          >
            <DotsThreeVerticalIcon size={18} weight="bold" />
          </button>
        </Tooltip>
      )}
    </div>
  );
});
