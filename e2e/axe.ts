import { AxeBuilder } from "@axe-core/playwright";
import type { Page } from "@playwright/test";

/** Runs axe in the page itself. By default it opens another page, and Chromium hardly draws the covered one. */
export const createAxe = (page: Page): AxeBuilder => new AxeBuilder({ page }).setLegacyMode();
