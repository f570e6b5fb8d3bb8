import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { act, type ReactNode } from "react";
import { createRoot } from "react-dom/client";
import { onTestFinished } from "vitest";

/** Draws a view under happy-dom until the test ends. Returns a function that draws it again with other props. */
export function render(view: ReactNode): (next: ReactNode) => void {
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
  if (!i18n.locale) i18n.loadAndActivate({ locale: "en-US", messages: {} });
  const container = document.body.appendChild(document.createElement("div"));
  const root = createRoot(container);
  const draw = (next: ReactNode) => act(() => root.render(<I18nProvider i18n={i18n}>{next}</I18nProvider>));
  onTestFinished(() => {
    act(() => root.unmount());
    container.remove();
  });
  draw(view);
  return draw;
}
