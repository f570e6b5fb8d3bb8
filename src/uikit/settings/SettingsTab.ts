import type { MessageDescriptor } from "@lingui/core";
import type { Icon } from "@phosphor-icons/react/dist/lib/types";
import { type ComponentType, createElement, type ReactNode } from "react";
import { onDemand } from "../util/onDemand";
import { SettingsPageSpinner } from "./SettingsPageSpinner";

/** A tab of a settings dialog, and the page that it opens. */
export interface SettingsTab<PageProps = object> {
  type: string;
  /** Tabs of the same category are listed together under its heading. */
  category: string;
  label: MessageDescriptor;
  icon: Icon;
  /** For an icon that is unreadable when filled. */
  iconWeight?: "bold";
  Page: ComponentType<PageProps>;
  /** Observable: whether the page has loaded. */
  isLoaded?: () => boolean;
  /** Shown after the label, such as a `MentionBadge`. May read stores. */
  badge?: () => ReactNode;
  /** The sections of the page. Each `id` is that of a `SettingsSection`. */
  sections?: readonly {
    id: string;
    label: MessageDescriptor;
    /** Left out of the settings menu and the quick switcher. */
    isMinor?: boolean;
  }[];
  /** Hides the tab when it returns false. */
  isShown?: () => boolean;
  /** Leaves the tab out of the phone's list. `SettingsNavigation.open` can still open it. */
  isUnlistedOnPhones?: boolean;
}

/** Returns the page of a tab, loaded on demand from a file that exports only this page. */
export function settingsPage<PageProps extends object = object>(
  load: () => Promise<Record<string, ComponentType<PageProps>>>,
): Pick<SettingsTab<PageProps>, "Page" | "isLoaded"> {
  const Page = onDemand(load, { fallback: createElement(SettingsPageSpinner) });
  return { Page, isLoaded: Page.isLoaded };
}
