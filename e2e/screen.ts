import type { Page } from "@playwright/test";

/**
 * Returns the faults on the visible part of a phone's page: controls that are cut off, covered or too small, texts that
 * are cut without "…", a page wider than the phone, and fields into which iPhones zoom.
 */
export const findFaults = (page: Page, isScrolledOn = false): Promise<string[]> =>
  page.evaluate(lookAtScreen, isScrolledOn);

/** Runs in the page. After a scroll, checks only the controls that weren't fully in view before. */
function lookAtScreen(isScrolledOn: boolean): string[] {
  // 40 px, less what rounding may take.
  const SMALLEST_TARGET = 39;
  const SMALLEST_FIELD_TEXT = 16;
  const CONTROLS =
    "button, a[href], input:not([type=hidden]), textarea, select, [contenteditable=true], " +
    "[role=button], [role=tab], [role^=menuitem], [role=switch], [role=option], [role=slider]";
  const TEXT_FIELDS =
    "textarea, [contenteditable=true], input:not([type=checkbox], [type=radio], [type=range], [type=color], [type=file])";

  // Sortable rows can be dragged anywhere. Only the keyboard needs their handle, so it may be small.
  const SECOND_WAYS = "[aria-roledescription=sortable]";

  const memory = globalThis as { seenControls?: WeakSet<Element> };
  if (!isScrolledOn || !memory.seenControls) memory.seenControls = new WeakSet();
  const seen = memory.seenControls;
  const faults = new Set<string>();
  const root = document.documentElement;
  const isPartOf = (element: Element | null, whole: Element) => element !== null && whole.contains(element);
  const isWord = (node: Node) => node.nodeType === Node.TEXT_NODE && /\S/.test(node.textContent ?? "");
  const isShown = (element: Element) =>
    element.checkVisibility({ opacityProperty: true, visibilityProperty: true }) &&
    !element.closest("[inert], [aria-hidden=true]");

  function describe(element: Element): string {
    const words =
      element.getAttribute("aria-label") || element.textContent || element.getAttribute("placeholder") || "";
    const role = element.getAttribute("role") ?? element.localName;
    return `${role} "${words.replace(/\s+/g, " ").trim().slice(0, 40)}"`;
  }

  /** Whether the control is part of a text, like a link, name or mention, and so only as high as its line. */
  function isInText(control: Element): boolean {
    if (control.clientHeight < 30 && control.closest("article")) return true;
    let element: Element | null = control;
    do {
      element = element.parentElement;
      if (element && [...element.childNodes].some(isWord)) return true;
    } while (element && /^inline/.test(getComputedStyle(element).display));
    return false;
  }

  /** Whether a touch on this element is meant for the control. */
  function isFor(control: Element, hit: Element | null): boolean {
    if (isPartOf(hit, control)) return true;
    const labels = control.getAttribute("aria-labelledby")?.split(" ") ?? [];
    if (labels.some((id) => isPartOf(hit, document.getElementById(id) ?? control))) return true;
    // The frame around the control takes the touch for it.
    const isFramed = control.matches(TEXT_FIELDS) || getComputedStyle(control).pointerEvents === "none";
    return isFramed && Boolean(hit?.contains(control) && hit.clientHeight < 80);
  }

  /** Returns the control, or the label that is shown in place of a small one. */
  function getTarget(control: Element): Element {
    const { width, height } = control.getBoundingClientRect();
    const label = control instanceof HTMLInputElement ? control.labels?.[0] : undefined;
    return label && (width < SMALLEST_TARGET || height < SMALLEST_TARGET) ? label : control;
  }

  const frames = new Map<Element, ReturnType<typeof getFrame>>();
  function getFrame(element: Element) {
    const { overflow, overflowX, overflowY, contain, position, transform } = getComputedStyle(element);
    const isClosed = /paint|strict|content/.test(contain);
    return {
      box: element.getBoundingClientRect(),
      clips: overflow !== "visible" || isClosed,
      scrollsX: /auto|scroll/.test(overflowX) && element.scrollWidth > element.clientWidth + 1,
      scrollsY: /auto|scroll/.test(overflowY) && element.scrollHeight > element.clientHeight + 1,
      isFixed: position === "fixed",
      holdsFixed: transform !== "none" || isClosed,
    };
  }

  /** Returns whether a part of the target can't be scrolled into view, and whether all of it is in view now. */
  function measure(target: Element) {
    let { left, right, top, bottom } = target.getBoundingClientRect();
    let [isCutOff, isWhole] = [false, true];
    const clip = (box: { left: number; right: number; top: number; bottom: number }, x: boolean, y: boolean) => {
      const isPastX = left < box.left - 3 || right > box.right + 3;
      const isPastY = top < box.top - 3 || bottom > box.bottom + 3;
      if (isPastX || isPastY) isWhole = false;
      if ((isPastX && !x) || (isPastY && !y)) isCutOff = true;
    };
    let isFixed = getComputedStyle(target).position === "fixed";
    for (let parent = target.parentElement; parent && parent !== document.body; parent = parent.parentElement) {
      const frame = frames.get(parent) ?? getFrame(parent);
      frames.set(parent, frame);
      if (isFixed && !frame.holdsFixed) continue;
      isFixed = frame.isFixed;
      if (!frame.clips) continue;
      clip(frame.box, frame.scrollsX, frame.scrollsY);
      // Every part of the target can be scrolled into this box, so the box stands for it from here on.
      if (frame.scrollsX) ({ left, right } = frame.box);
      if (frame.scrollsY) ({ top, bottom } = frame.box);
    }
    clip({ left: 0, top: 0, right: innerWidth, bottom: innerHeight }, false, root.scrollHeight > innerHeight + 1);
    return { isCutOff, isWhole };
  }

  /** Returns the size of the area around a point that hits the control, up to `SMALLEST_TARGET`. */
  function getReach(isHit: (x: number, y: number) => boolean, x: number, y: number) {
    const walk = (right: number, down: number, start: number) => {
      let reach = start;
      while (reach < SMALLEST_TARGET && isHit(x + right * (reach - start + 1), y + down * (reach - start + 1))) reach++;
      return reach;
    };
    return { width: walk(1, 0, walk(-1, 0, 1)), height: walk(0, 1, walk(0, -1, 1)) };
  }

  function findList(control: Element): Element | null {
    let list = control.parentElement;
    while (list && !frames.get(list)?.scrollsY) list = list.parentElement;
    return list;
  }

  /** Whether the control's list can still scroll in the direction that moves this height towards its middle. */
  function canMoveFrom(control: Element, y: number): boolean {
    const list = findList(control);
    if (!list) return false;
    const { scrollTop, scrollHeight, clientHeight } = list;
    const isBelow = y > list.getBoundingClientRect().top + clientHeight / 2;
    return isBelow ? scrollTop + clientHeight < scrollHeight - 1 : scrollTop !== 0;
  }

  /** Whether the edge of the control's list cuts off a part of the control that scrolling would show. */
  function isAtEdge(control: Element, { top, bottom }: DOMRect): boolean {
    const edges = findList(control)?.getBoundingClientRect();
    const middle = (top + bottom) / 2;
    return [-1, 1].some((side) => {
      const y = middle + (side * SMALLEST_TARGET) / 2;
      return edges && (y < edges.top || y > edges.bottom) && canMoveFrom(control, y);
    });
  }

  for (const control of document.querySelectorAll(CONTROLS)) {
    // A tag under a name is a second way to the same profile.
    if (seen.has(control) || control.matches(SECOND_WAYS) || /#\d{4}$/.test(control.textContent ?? "")) continue;
    const target = getTarget(control);
    const box = target.getClientRects()[0];
    if (!box || !isShown(target) || box.width < 2 || box.height < 2) continue;
    const name = describe(control);
    const { isCutOff, isWhole } = measure(target);
    if (isCutOff) faults.add(`${name} is cut off`);
    if (control.matches(TEXT_FIELDS) && Number.parseFloat(getComputedStyle(control).fontSize) < SMALLEST_FIELD_TEXT)
      faults.add(`${name} makes iPhones zoom`);
    if (!isWhole || control.matches(":disabled, [aria-disabled=true]")) continue;

    seen.add(control);
    const isHit = (x: number, y: number) => {
      const hit = document.elementFromPoint(x, y);
      return isFor(control, hit) || isPartOf(hit, target);
    };
    const spots = [0.5, 0.3, 0.7].flatMap((down) =>
      [0.5, 0.3, 0.7].map((across) => [box.x + box.width * across, box.y + box.height * down] as const),
    );
    const missed = spots.find(([x, y]) => !isHit(x, y));
    if (missed) {
      const cover = document.elementFromPoint(...missed);
      const other = cover?.closest(CONTROLS);
      // A list of suggestions may lie over anything but the field that it is for.
      if (other?.role === "option" && control.role !== "option") continue;
      const isFault = missed === spots[0] || (other && !other.contains(control));
      // The cover is the copy of the same heading that stays in view.
      const isSame = other && describe(other) === name;
      // The control is covered only in this place, for example by a section's heading, so it is checked again.
      if (cover && canMoveFrom(target, cover.getBoundingClientRect().top)) seen.delete(control);
      else if (cover && isFault && !isSame) faults.add(`${name} is covered by ${describe(other ?? cover)}`);
      continue;
    }
    if (isInText(control) || Math.min(box.width, box.height) >= SMALLEST_TARGET) continue;
    const { width, height } = getReach(isHit, ...spots[0]!);
    if (isAtEdge(target, box)) seen.delete(control);
    else if (Math.min(width, height) < SMALLEST_TARGET) faults.add(`${name} has only ${width} × ${height}`);
  }

  if (root.scrollWidth > root.clientWidth) faults.add(`The page is ${root.scrollWidth} wide`);
  for (const element of isScrolledOn ? [] : document.body.querySelectorAll<HTMLElement>("*")) {
    if (element.scrollWidth <= element.clientWidth + 1 || element.clientWidth < 2) continue;
    if (![...element.childNodes].some(isWord)) continue;
    const { overflowX, textOverflow, webkitLineClamp, display } = getComputedStyle(element);
    if (display === "inline" || /visible|auto|scroll/.test(overflowX) || element.matches(TEXT_FIELDS)) continue;
    if (textOverflow !== "ellipsis" && webkitLineClamp === "none" && isShown(element))
      faults.add(`${describe(element)} is cut without "…"`);
  }
  return [...faults];
}
