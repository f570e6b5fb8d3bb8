import { observer } from "mobx-react-lite";
import { type RefObject, useEffect, useEffectEvent, useRef } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { useIsPresent } from "../layout/Presence";
import type { ScrollerHandle } from "../layout/ScrollerHandle";
import { useSettings } from "./SettingsNavigation";

/** How far below the top a section has to reach to be the one that is read, in pixels. */
const READING_LINE = 68;

const topOf = (element: Element) => element.getBoundingClientRect().top;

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
    section?.querySelector<HTMLElement>(':scope > [aria-expanded="false"]')?.click();
    settings.setActiveSection((sections.find((each) => each.contains(section ?? null)) ?? sections[0])?.id);
    goal.current = undefined;
    handle.scrollTo({
      to: section ? handle.getDistanceFromTop() + topOf(section) - topOf(node) : 0,
      animate: hasArrived.current && section !== undefined && !AccessibilityStore.useReducedMotion,
      callback() {
        goal.current = handle.getDistanceFromTop();
      },
    });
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
    const handleScroll = () => follow(handle, node);
    node.addEventListener("scroll", handleScroll, { passive: true });
    return () => node.removeEventListener("scroll", handleScroll);
  }, [scroller]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: choosing the same place again leads there again
  useEffect(() => {
    const handle = scroller.current;
    const node = handle?.getScrollerNode();
    if (handle && node) lead(handle, node);
  }, [scroller, place]);

  return null;
});
