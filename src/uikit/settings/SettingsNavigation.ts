import { action, computed, observable, observableRef } from "mobx";
import { createContext, use } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { SettingsTab } from "./SettingsTab";

const FLASH_MS = 300;

export interface SettingsPlace {
  tab: string;
  /** The section to scroll to. */
  section?: string;
  /** The label of a control on the page that has to be in view. */
  control?: string;
}

export interface SettingsForm {
  isSubmitting: boolean;
  /** Why the last save failed, where no field says so. */
  failure?: string;
  onSave: () => void;
  onReset: () => void;
  /** One click makes the change again, so resetting asks nothing. */
  isSmall?: boolean;
  /** What was typed and isn't saved, to be offered for copying if the page's subject goes. */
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
  /** The section that is being read. */
  @observable accessor activeSection: string | undefined;
  /** The element above the page that `SettingsPreview` is portalled into. */
  @observableRef accessor previewSlot: HTMLElement | null = null;
  /** Set while the open page has a list of its own for the sidebar. */
  @observableRef accessor sidebarOverride: { returnLabel: string } | null = null;
  /** The user went back from that list to the tabs. */
  @observable accessor isOverrideDismissed = false;
  /** The sidebar element that the override is portalled into. */
  @observableRef accessor overrideSlot: HTMLElement | null = null;
  /** How far the phone's list of tabs is scrolled, for the way back to it. */
  listPosition = 0;
  /** Search results replace the page, so that opening even the selected tab leaves their forms. */
  isShowingResults = false;
  /** Leads from a part of the open page, such as the editor of one role, to the rest of it. */
  leavePart: (() => void) | undefined;
  private readonly table: readonly SettingsTab[];
  private readonly closeDialog: () => void;
  private flashTimer?: ReturnType<typeof setTimeout>;

  constructor({ tabs, onClose, start }: NavigationOptions) {
    this.table = tabs;
    this.closeDialog = onClose;
    this.places = start ? [start] : [];
  }

  /** A tab with unsaved changes stays when it would go, as what was typed there would go with it. */
  @computed get tabs(): readonly SettingsTab[] {
    return this.table.filter((tab) => isOffered(tab) || (this.forms.length > 0 && tab.type === this.place?.tab));
  }

  /** The user has lost the right to what is being edited. It may come back: roles are often changed in steps. */
  get isLocked(): boolean {
    return this.forms.length > 0 && this.tab !== undefined && !isOffered(this.tab);
  }

  /** What was typed in the page's forms and isn't saved. */
  getText(): string {
    return this.forms.flatMap(({ getText }) => getText?.() || []).join("\n");
  }

  get place(): SettingsPlace | undefined {
    return this.places.at(-1);
  }

  /** The open tab. On phones none means the list of all tabs. */
  get tab(): SettingsTab | undefined {
    return (
      this.tabs.find(({ type }) => type === this.place?.tab) ?? (MobileLayoutStore.enabled ? undefined : this.tabs[0])
    );
  }

  /** Returns false when unsaved changes block it. Phones push the place; desktops replace it. */
  @action open(place: SettingsPlace): boolean {
    const isSameTab = place.tab === this.tab?.type;
    if ((!isSameTab || this.isShowingResults) && !this.mayLeave()) return false;
    // The sidebar of a tab that is being left stays as it is.
    if (isSameTab) this.isOverrideDismissed = false;
    const before = MobileLayoutStore.enabled ? this.places.slice(0, isSameTab ? -1 : undefined) : [];
    this.places = [...before, place];
    return true;
  }

  /** Pops one place on phones; closes the dialog on desktops. */
  @action goBack(): void {
    if (!this.tab || !MobileLayoutStore.enabled) this.close();
    else if (this.leavePart) this.leavePart();
    else if (this.mayLeave()) this.places = this.places.slice(0, -1);
  }

  close(): void {
    if (this.mayLeave()) this.closeDialog();
  }

  /** False while there are unsaved changes, and then the save bar flashes. */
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

/** The surrounding settings dialog. */
export function useSettings(): SettingsNavigation {
  const settings = use(SettingsContext);
  if (!settings) throw new Error("This belongs into a settings dialog.");
  return settings;
}
