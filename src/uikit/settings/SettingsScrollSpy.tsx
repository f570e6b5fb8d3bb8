import { observer } from "mobx-react-lite";
import { type RefObject, useEffect, useEffectEvent, useRef } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { useIsPresent } from "../layout/Presence";
import type { ScrollerHandle } from "../layout/ScrollerHandle";
import { findByText } from "./findByText";
import { useSettings } from "./SettingsNavigation";

/** How far below the top a section has to reach to be the one that is read, in pixels. */
const READING_LINE = 68;

const topOf = (element: Element) => element.getBoundingClientRect().top;

/** In the page's own pixels: the dialog is scaled while it opens. */
const measureOffset = (section: Element, page: HTMLElement) =>
  ((topOf(section) - topOf(page)) * page.offsetHeight) / page.getBoundingClientRect().height;

/** Resolves once the section has its full height, with whether it was folded. */
async function unfold(section: Element): Promise<boolean> {
  const header = section.querySelector<HTMLElement>(':scope > [aria-expanded="false"]');
  if (!header) return false;
  header.click();
  await new Promise(requestAnimationFrame);
  const content = document.getElementById(header.getAttribute("aria-controls") ?? "");
  await Promise.allSettled(content?.getAnimations().map(({ finished }) => finished) ?? []);
  return section.isConnected;
}

/** Scrolls to the chosen section and tracks the active one. Mounted after the page, so that its sections exist. */
export const SettingsScrollSpy = observer(function SettingsScrollSpy({
  scroller,
}: {
  scroller: RefObject<ScrollerHandle | null>;
}) {
  const settings = useSettings();
  const { place } = settings;
  const isPresent = useIsPresent();
  const hasArrived = useRef(false);
  /** The position of the last jump. There the chosen section stays active, even if it is too short to reach the top. */
  const goal = useRef<number>(undefined);

  const findSections = () =>
    (settings.tab?.sections ?? []).map(({ id }) => document.getElementById(id)).filter((element) => element !== null);

  const lead = useEffectEvent((handle: ScrollerHandle, node: HTMLElement) => {
    if (!isPresent) return;
    const sections = findSections();
    // A section, or a folded block inside one.
    const section = (place?.section && node.querySelector(`#${CSS.escape(place.section)}`)) || undefined;
    const chosen = sections.find((each) => each.contains(section ?? null)) ?? sections[0];
    const animate = hasArrived.current && section !== undefined && !AccessibilityStore.useReducedMotion;
    const scroll = () => {
      settings.setActiveSection(chosen?.id);
      goal.current = undefined;
      const top = section ? handle.getDistanceFromTop() + measureOffset(section, node) : 0;
      const control = place?.control && findByText(section ?? node, place.control);
      const below = control ? handle.getDistanceFromTop() + measureOffset(control, node) - top : 0;
      handle.scrollTo({
        // The section's heading stays in view unless the control is far below it.
        to: below > node.clientHeight / 2 ? top + below - READING_LINE : top,
        animate,
        callback() {
          goal.current = handle.getDistanceFromTop();
        },
      });
      if (control) {
        // From here the Tab key leads to the control.
        control.tabIndex = -1;
        control.focus({ preventScroll: true });
      }
    };
    scroll();
    // At the end of the page there is room to scroll only once the section has unfolded.
    if (section) void unfold(section).then((hasGrown) => hasGrown && settings.place === place && scroll());
    hasArrived.current = true;
  });

  const follow = useEffectEvent((handle: ScrollerHandle, node: HTMLElement) => {
    if (goal.current === undefined || goal.current === handle.getDistanceFromTop()) return;
    const sections = findSections();
    const read = handle.isScrolledToBottom()
      ? sections.at(-1)
      : sections.find((section) => section.getBoundingClientRect().bottom > topOf(node) + READING_LINE);
    if (read) settings.setActiveSection(read.id);
  });

  useEffect(() => {
    const handle = scroller.current;
    const node = handle?.getScrollerNode();
    if (!handle || !node) return;
    const listeners = new AbortController();
    const options = { passive: true, signal: listeners.signal };
    node.addEventListener("scroll", () => follow(handle, node), options);
    // Whoever scrolls during a jump ends it.
    const endJump = () => {
      if (goal.current !== undefined) return;
      goal.current = handle.getDistanceFromTop();
      handle.scrollTo({ to: goal.current });
    };
    node.addEventListener("wheel", endJump, options);
    return () => listeners.abort();
  }, [scroller]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: choosing the same place again leads there again
  useEffect(() => {
    const handle = scroller.current;
    const node = handle?.getScrollerNode();
    if (handle && node) lead(handle, node);
  }, [scroller, place]);

  return null;
});
