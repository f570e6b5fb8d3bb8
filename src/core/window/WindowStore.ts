import { action, actionBound, observable, observableRef } from "mobx";
import { getPage } from "../shell/environment";
import { Logger } from "../util/Logger";

/** Without a window the client behaves as in a large one. */
const readWindowSize = () => ({ width: getPage()?.innerWidth ?? 1280, height: getPage()?.innerHeight ?? 800 });

/** Focus, visibility and size of the browser window. */
export const WindowStore = new (class WindowStore {
  private readonly log = new Logger("WindowStore");

  @observable accessor focused = getPage()?.document.hasFocus() ?? false;
  @observable accessor visible = !getPage()?.document.hidden;
  /** What fills the screen: the whole page, or a part of it such as a video. */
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

  /** Somebody is looking: pictures may move. */
  get isWatched(): boolean {
    return this.focused && this.visible;
  }

  /** A part of the page fills the screen and hides all others. */
  get isFilledByPart(): boolean {
    return this.fullscreenElement !== null && !this.isFilledBy(document.documentElement);
  }

  isFilledBy(element: Element | null): boolean {
    return element !== null && element === this.fullscreenElement;
  }

  toggleFullscreen(element: Element): void {
    if (this.isFilledBy(element)) this.leaveFullscreen();
    // iPhones have none for elements.
    else if (document.fullscreenEnabled)
      element.requestFullscreen().catch((error) => this.log.warn("The browser refused fullscreen:", error));
  }

  leaveFullscreen(): void {
    // The browser may have ended it by itself a moment ago.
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
