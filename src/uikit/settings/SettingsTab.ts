import type { MessageDescriptor } from "@lingui/core";
import type { Icon } from "@phosphor-icons/react/dist/lib/types";
import { type ComponentType, createElement, type ReactNode } from "react";
import { onDemand } from "../util/onDemand";
import { SettingsPageSpinner } from "./SettingsPageSpinner";

/** One row of a settings dialog's table. */
export interface SettingsTab<PageProps = object> {
  type: string;
  /** Tabs of one category stand together, under its name. */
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
  /** What the page consists of: each id is that of a `SettingsSection` there. */
  sections?: readonly {
    id: string;
    label: MessageDescriptor;
    /** Left out of the settings menu and the quick switcher. */
    isMinor?: boolean;
  }[];
  /** Hides the tab when it returns false. */
  isShown?: () => boolean;
  /** Left out of the phone's list, but still opened by name. */
  isUnlistedOnPhones?: boolean;
}

/** The page of a tab, in a file of its own which exports just that. */
export function settingsPage<PageProps extends object = object>(
  load: () => Promise<Record<string, ComponentType<PageProps>>>,
): Pick<SettingsTab<PageProps>, "Page" | "isLoaded"> {
  const Page = onDemand(load, { fallback: createElement(SettingsPageSpinner) });
  return { Page, isLoaded: Page.isLoaded };
}
