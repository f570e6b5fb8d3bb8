export const MENU_ITEMS = '[role^="menuitem"]:not([aria-disabled="true"])';

export function focusFirstItem(list: HTMLElement | null): void {
  list?.querySelector<HTMLElement>(MENU_ITEMS)?.focus({ preventScroll: true });
}
