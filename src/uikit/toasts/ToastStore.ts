import { action, observableRef } from "mobx";
import type { MouseEvent, ReactNode } from "react";

export interface ToastData {
  type: "success" | "error" | "info";
  children: ReactNode;
  /** How long the toast stays once the user looks at the window, in milliseconds. At least 1500. */
  timeout?: number;
  /** Called on click, instead of dismissing the toast. */
  onClick?: (event: MouseEvent) => void;
  /** Called on timeout, instead of dismissing the toast. */
  onTimeout?: () => void;
}

/** The current toast. A new one replaces it. */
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

  error(text: ReactNode): string {
    return this.createToast({ type: "error", children: text, timeout: 5000 });
  }
})();
