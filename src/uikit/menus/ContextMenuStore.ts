import { action, observableRef } from "mobx";
import type { ReactNode, RefObject } from "react";

export interface ContextMenuConfig {
  /** Which corner of the menu lies at the point. */
  align?: "top-left" | "top-right";
  /** Gets the focus on close, instead of the previously focused element. */
  returnFocusRef?: RefObject<HTMLElement | null>;
  onClose?: () => void;
  /** The title of the sheet on phones. */
  title?: string;
}

export interface ContextMenuEntry extends ContextMenuConfig {
  readonly id: string;
  /** Viewport coordinates. */
  readonly x: number;
  readonly y: number;
  /** The element that the menu was opened for. It has the attribute `data-menu-open` while the menu is open. */
  readonly target: Element | null;
  readonly render: (menu: { onClose: () => void }) => ReactNode;
}

/** The one open context menu. */
export const ContextMenuStore = new (class ContextMenuStore {
  @observableRef accessor contextMenu: ContextMenuEntry | null = null;
  private lastId = 0;

  @action open(menu: Omit<ContextMenuEntry, "id">): void {
    this.close();
    this.contextMenu = { ...menu, id: `menu${++this.lastId}` };
    menu.target?.toggleAttribute("data-menu-open", true);
  }

  /** With an id, closes only that menu. */
  @action close(id?: string): void {
    const menu = this.contextMenu;
    if (id !== undefined && menu?.id !== id) return;
    this.contextMenu = null;
    menu?.target?.removeAttribute("data-menu-open");
    menu?.onClose?.();
  }
})();
