import { action, observableRef } from "mobx";
import type { MouseEvent, ReactNode } from "react";

export interface ToastData {
  type: "success" | "error" | "info";
  children: ReactNode;
  /** How long it stays, in milliseconds: 1500 at least. */
  timeout?: number;
  /** Takes the place of dismissing it. */
  onClick?: (event: MouseEvent) => void;
  /** Takes the place of dismissing it when its time is up. */
  onTimeout?: () => void;
  /** The toast left the screen, for whatever reason. */
  onClose?: () => void;
}

/** The one short notice on screen. A new one takes the place of the old. */
export const ToastStore = new (class ToastStore {
  @observableRef accessor currentToast: { readonly id: string; readonly data: ToastData } | null = null;
  private lastId = 0;

  @action createToast(data: ToastData): string {
    const id = `toast${++this.lastId}`;
    this.currentToast = { id, data };
    return id;
  }

  @action destroyToast(id: string): void {
    if (this.currentToast?.id === id) this.currentToast = null;
  }

  success(text: string): string {
    return this.createToast({ type: "success", children: text, timeout: 3000 });
  }

  error(text: string): string {
    return this.createToast({ type: "error", children: text, timeout: 5000 });
  }
})();
