const RESIZE_LOOP = /ResizeObserver loop.*(limit exceeded|completed with undelivered notifications)/i;

const isBenign = (thrown: unknown) =>
  RESIZE_LOOP.test(String((thrown as { message?: unknown } | null | undefined)?.message ?? thrown));

/** Browsers report it as an error when a resize is answered one frame later. It is none. */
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
