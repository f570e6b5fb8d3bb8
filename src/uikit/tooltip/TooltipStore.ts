import { action, observableRef } from "mobx";
import type { ReactNode } from "react";

export interface TooltipLook {
  text: ReactNode | (() => ReactNode);
  type?: "normal" | "error";
  /** The preferred side. If there is no room, the tooltip takes the opposite one. */
  position?: "top" | "bottom" | "left" | "right";
  /** 190 or 350 pixels, or no limit. */
  maxWidth?: "default" | "xl" | "none";
  size?: "default" | "large";
  /** Stays open while the bubble itself is hovered. */
  isHoverable?: boolean;
}

export interface ShownTooltip extends TooltipLook {
  id: string;
  anchor: Element;
  onPointerEnter?: () => void;
  onPointerLeave?: () => void;
}

/** The one tooltip on screen. */
export const TooltipStore = new (class TooltipStore {
  @observableRef accessor current: ShownTooltip | null = null;

  @action show(tooltip: ShownTooltip): void {
    this.current = tooltip;
  }

  @action update(id: string, look: TooltipLook): void {
    if (this.current?.id === id) this.current = { ...this.current, ...look };
  }

  @action hide(id: string): void {
    if (this.current?.id === id) this.current = null;
  }
})();
