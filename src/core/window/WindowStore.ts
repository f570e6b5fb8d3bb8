import { action, actionBound, observable, observableRef } from "mobx";
import { getPage } from "../shell/environment";
import { Logger } from "../util/Logger";

/** Returns the window's size, or that of a large window under Node, which has none. */
const readWindowSize = () => ({ width: getPage()?.innerWidth ?? 1280, height: getPage()?.innerHeight ?? 800 });

/** Focus, visibility and size of the browser window. */
export const WindowStore = new (class WindowStore {
  private readonly log = new Logger("WindowStore");

  @observable accessor focused = getPage()?.document.hasFocus() ?? false;
  @observable accessor visible = !getPage()?.document.hidden;
  /** The element shown in fullscreen: the whole page, or a part of it such as a video. */
  @observableRef accessor fullscreenElement = getPage()?.document.fullscreenElement ?? null;
  @observableRef accessor windowSize: Readonly<{ width: number; height: number }> = readWindowSize();

  constructor() {
    const page = getPage();
    page?.addEventListener("focus", () => this.setFocused(true));
    page?.addEventListener("blur", () => this.setFocused(false));
    page?.addEventListener("resize", this.updateWindowSize);
    page?.document.addEventListener("visibilitychange", () => this.setVisible(!page.document.hidden));
    page?.document.addEventListener(
      "fullscreenchange",
      action(() => {
        this.fullscreenElement = page.document.fullscreenElement;
      }),
    );
  }

  /** Whether the user is looking at this window, so that images may be animated. */
  get isWatched(): boolean {
    return this.focused && this.visible;
  }

  /** Whether a part of the page is in fullscreen and hides the rest. */
  get isPartFullscreen(): boolean {
    return this.fullscreenElement !== null && !this.isFullscreen(document.documentElement);
  }

  isFullscreen(element: Element | null): boolean {
    return element !== null && element === this.fullscreenElement;
  }

  toggleFullscreen(element: Element): void {
    if (this.isFullscreen(element)) this.leaveFullscreen();
    // iPhones don't support fullscreen for elements.
    else if (document.fullscreenEnabled)
      element.requestFullscreen().catch((error) => this.log.warn("The browser refused fullscreen:", error));
  }

  leaveFullscreen(): void {
    // The browser may have left fullscreen by itself a moment ago.
    if (document.fullscreenElement)
      document.exitFullscreen().catch((error) => this.log.debug("Fullscreen had ended:", error));
  }

  @actionBound setFocused(focused: boolean): void {
    if (focused === this.focused) return;
    this.log.debug(`Window focus changed: ${focused}`);
    this.focused = focused;
  }

  @actionBound setVisible(visible: boolean): void {
    if (visible === this.visible) return;
    this.log.debug(`Window visibility changed: ${visible}`);
    this.visible = visible;
  }

  @actionBound updateWindowSize(): void {
    this.windowSize = readWindowSize();
    this.log.debug(`Window resized: ${this.windowSize.width}x${this.windowSize.height}`);
  }
})();
