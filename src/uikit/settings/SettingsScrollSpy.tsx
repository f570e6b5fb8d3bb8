import { observer } from "mobx-react-lite";
import { type RefObject, useEffect, useEffectEvent, useRef } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { useIsPresent } from "../layout/Presence";
import type { ScrollerHandle } from "../layout/ScrollerHandle";
import { findByText } from "./findByText";
import { useSettings } from "./SettingsNavigation";

/** The first section that ends more than this many pixels below the top of the page counts as the active one. */
const READING_LINE = 68;

const topOf = (element: Element) => element.getBoundingClientRect().top;

/** Returns a section's distance from the page's top, in the page's own pixels: the dialog is scaled while it opens. */
const measureOffset = (section: Element, page: HTMLElement) =>
  ((topOf(section) - topOf(page)) * page.offsetHeight) / page.getBoundingClientRect().height;

/** Unfolds a section. Resolves once it has its full height, with whether it was folded. */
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
  /** The position after the last jump. Until the user scrolls, the chosen section is active, even if not at the top. */
  const jumpPosition = useRef<number>(undefined);

  const findSections = () =>
    (settings.tab?.sections ?? []).map(({ id }) => document.getElementById(id)).filter((element) => element !== null);

  const scrollToPlace = useEffectEvent((handle: ScrollerHandle, node: HTMLElement) => {
    if (!isPresent) return;
    const sections = findSections();
    // `place.section` may also be the id of a folded block inside a section.
    const section = (place?.section && node.querySelector(`#${CSS.escape(place.section)}`)) || undefined;
    const chosen = sections.find((each) => each.contains(section ?? null)) ?? sections[0];
    const animate = hasArrived.current && section !== undefined && !AccessibilityStore.useReducedMotion;
    const scroll = () => {
      settings.setActiveSection(chosen?.id);
      jumpPosition.current = undefined;
      const top = section ? handle.getDistanceFromTop() + measureOffset(section, node) : 0;
      const control = place?.control && findByText(section ?? node, place.control);
      const below = control ? handle.getDistanceFromTop() + measureOffset(control, node) - top : 0;
      handle.scrollTo({
        // The section's heading stays in view unless the control is far below it.
        to: below > node.clientHeight / 2 ? top + below - READING_LINE : top,
        animate,
        callback() {
          jumpPosition.current = handle.getDistanceFromTop();
        },
      });
      if (control) {
        // Focuses the control's label, from which Tab leads to the control.
        control.tabIndex = -1;
        control.focus({ preventScroll: true });
      }
    };
    scroll();
    // A section at the end of the page can only be scrolled to the top once it has unfolded.
    if (section) void unfold(section).then((hasGrown) => hasGrown && settings.place === place && scroll());
    hasArrived.current = true;
  });

  const updateActiveSection = useEffectEvent((handle: ScrollerHandle, node: HTMLElement) => {
    if (jumpPosition.current === undefined || jumpPosition.current === handle.getDistanceFromTop()) return;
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
    node.addEventListener("scroll", () => updateActiveSection(handle, node), options);
    // Scrolling with the wheel ends a jump.
    const endJump = () => {
      if (jumpPosition.current !== undefined) return;
      jumpPosition.current = handle.getDistanceFromTop();
      handle.scrollTo({ to: jumpPosition.current });
    };
    node.addEventListener("wheel", endJump, options);
    return () => listeners.abort();
  }, [scroller]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: choosing the same place again scrolls there again
  useEffect(() => {
    const handle = scroller.current;
    const node = handle?.getScrollerNode();
    if (handle && node) scrollToPlace(handle, node);
  }, [scroller, place]);

  return null;
});
