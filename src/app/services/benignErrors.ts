const RESIZE_LOOP = /ResizeObserver loop.*(limit exceeded|completed with undelivered notifications)/i;

const isBenign = (thrown: unknown) =>
  RESIZE_LOOP.test(String((thrown as { message?: unknown } | null | undefined)?.message ?? thrown));

/** Hides the error that browsers report if a resize is handled a frame later, which is harmless. */
export function silenceBenignErrors(): void {
  window.addEventListener(
    "error",
    (event) => {
      if (!isBenign(event.message) && !isBenign(event.error)) return;
      event.preventDefault();
      event.stopImmediatePropagation();
    },
    true,
  );
  window.addEventListener(
    "unhandledrejection",
    (event) => {
      if (isBenign(event.reason)) event.preventDefault();
    },
    true,
  );
}
