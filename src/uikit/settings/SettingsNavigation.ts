import { action, computed, observable, observableRef } from "mobx";
import { createContext, use } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { SettingsTab } from "./SettingsTab";

const FLASH_MS = 300;

export interface SettingsPlace {
  tab: string;
  /** The section to scroll to. */
  section?: string;
  /** The label of the control to scroll to. */
  control?: string;
}

export interface SettingsForm {
  isSubmitting: boolean;
  /** Why the last save failed, unless a field shows the error. */
  failure?: string;
  onSave: () => void;
  onReset: () => void;
  /** Set if the change can be made again with one click, so that resetting it needs no confirmation. */
  resetsWithoutAsking?: boolean;
  /** Returns the unsaved text. It is offered for copying if the channel that the settings belong to disappears. */
  getText?: () => string;
}

interface NavigationOptions {
  tabs: readonly SettingsTab[];
  onClose: () => void;
  start?: SettingsPlace;
}

const isOffered = ({ isShown }: SettingsTab): boolean => isShown?.() ?? true;

/** The navigation state of a settings dialog. Unsaved changes block leaving the tab. */
export class SettingsNavigation {
  /** The navigation stack, the current place last. */
  @observableRef private accessor places: readonly SettingsPlace[];
  /** The mounted forms with unsaved changes. */
  @observableRef accessor forms: readonly SettingsForm[] = [];
  /** True briefly after a blocked attempt to leave. */
  @observable accessor isFlashing = false;
  /** The id of the section that the user has scrolled to. */
  @observable accessor activeSection: string | undefined;
  /** The element above the page that `SettingsPreview` is portalled into. */
  @observableRef accessor previewSlot: HTMLElement | null = null;
  /** Set while the open page has its own list for the sidebar, in place of the tabs. */
  @observableRef accessor sidebarOverride: { returnLabel: string } | null = null;
  /** Whether the user has gone back from the page's own list to the tabs. */
  @observable accessor isOverrideDismissed = false;
  /** The sidebar element that the override is portalled into. */
  @observableRef accessor overrideSlot: HTMLElement | null = null;
  /** The scroll position of the phone's list of tabs, to restore it on the way back. */
  listPosition = 0;
  /** Set while search results replace the page. Opening the selected tab then closes the results, with their forms. */
  isShowingResults = false;
  /** Goes back from a part of the open page, such as the editor of one role, to the rest of the page. */
  backHandler: (() => void) | undefined;
  private readonly table: readonly SettingsTab[];
  private readonly closeDialog: () => void;
  private flashTimer?: ReturnType<typeof setTimeout>;

  constructor({ tabs, onClose, start }: NavigationOptions) {
    this.table = tabs;
    this.closeDialog = onClose;
    this.places = start ? [start] : [];
  }

  /** The tabs that the user may open. A tab with unsaved changes stays even if the user loses the right to it. */
  @computed get tabs(): readonly SettingsTab[] {
    return this.table.filter((tab) => isOffered(tab) || (this.forms.length > 0 && tab.type === this.place?.tab));
  }

  /** Whether the user has lost the right to save the changes. It may come back: roles are often changed in steps. */
  get isLocked(): boolean {
    return this.forms.length > 0 && this.tab !== undefined && !isOffered(this.tab);
  }

  /** Returns the unsaved text of all forms. */
  getText(): string {
    return this.forms.flatMap(({ getText }) => getText?.() || []).join("\n");
  }

  get place(): SettingsPlace | undefined {
    return this.places.at(-1);
  }

  /** The open tab. On phones it is undefined while the list of all tabs is shown. */
  get tab(): SettingsTab | undefined {
    return (
      this.tabs.find(({ type }) => type === this.place?.tab) ?? (MobileLayoutStore.enabled ? undefined : this.tabs[0])
    );
  }

  /** Opens a place, from which phones can go back to the last one. Returns false if unsaved changes prevent that. */
  @action open(place: SettingsPlace): boolean {
    const isSameTab = place.tab === this.tab?.type;
    if ((!isSameTab || this.isShowingResults) && !this.mayLeave()) return false;
    // Pressing the open tab shows its own sidebar list again. Opening another tab doesn't change the old sidebar.
    if (isSameTab) this.isOverrideDismissed = false;
    const before = MobileLayoutStore.enabled ? this.places.slice(0, isSameTab ? -1 : undefined) : [];
    this.places = [...before, place];
    return true;
  }

  /** Goes back one step on phones, closes the dialog on desktops, unless unsaved changes prevent that. */
  @action goBack(): void {
    if (!this.tab || !MobileLayoutStore.enabled) this.close();
    else if (this.backHandler) this.backHandler();
    else if (this.mayLeave()) this.places = this.places.slice(0, -1);
  }

  close(): void {
    if (this.mayLeave()) this.closeDialog();
  }

  /** Returns whether there are no unsaved changes. If there are, the save bar flashes. */
  @action mayLeave(): boolean {
    if (this.forms.length === 0) return true;
    this.isFlashing = true;
    clearTimeout(this.flashTimer);
    this.flashTimer = setTimeout(
      action(() => {
        this.isFlashing = false;
      }),
      FLASH_MS,
    );
    return false;
  }

  /** Returns a function that removes the form. */
  @action addForm(form: SettingsForm): () => void {
    this.forms = [...this.forms, form];
    return action(() => {
      this.forms = this.forms.filter((other) => other !== form);
    });
  }

  /** Returns a function that removes the override. */
  @action addSidebarOverride(returnLabel: string): () => void {
    const override = { returnLabel };
    this.sidebarOverride = override;
    this.isOverrideDismissed = false;
    return action(() => {
      if (this.sidebarOverride === override) this.sidebarOverride = null;
    });
  }

  @action setOverrideDismissed(isDismissed: boolean): void {
    this.isOverrideDismissed = isDismissed;
  }

  readonly setOverrideSlot = action((element: HTMLElement | null) => {
    this.overrideSlot = element;
  });

  @action setActiveSection(id: string | undefined): void {
    this.activeSection = id;
  }

  readonly setPreviewSlot = action((element: HTMLElement | null) => {
    this.previewSlot = element;
  });
}

export const SettingsContext = createContext<SettingsNavigation | null>(null);

/** Returns the navigation state of the surrounding settings dialog. */
export function useSettings(): SettingsNavigation {
  const settings = use(SettingsContext);
  if (!settings) throw new Error("This belongs into a settings dialog.");
  return settings;
}
