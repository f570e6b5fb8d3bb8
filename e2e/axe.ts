import { AxeBuilder } from "@axe-core/playwright";
import type { Page } from "@playwright/test";

/** Looks for barriers in the page itself. Otherwise axe opens another one, and Chromium hardly draws what is behind that. */
export const createAxe = (page: Page): AxeBuilder => new AxeBuilder({ page }).setLegacyMode();
