import { action, actionBound, observable, observableRef } from "mobx";
import { getPage } from "../shell/environment";
import { Logger } from "../util/Logger";

/** Without a window the client behaves as in a large one. */
const readWindowSize = () => ({ width: getPage()?.innerWidth ?? 1280, height: getPage()?.innerHeight ?? 800 });

/** Focus, visibility and size of the browser window. */
export const WindowStore = new (class WindowStore {
  private readonly log = new Logger("WindowStore");
  readonly createdAt = Date.now();

  @observable accessor focused = getPage()?.document.hasFocus() ?? false;
  @observable accessor visible = !getPage()?.document.hidden;
  /** A part of the page, such as a video, fills the screen and hides all others. */
  @observable accessor isFilledByPart = false;
  @observableRef accessor windowSize: Readonly<{ width: number; height: number }> = readWindowSize();
  @observable accessor lastFocusedAt = this.createdAt;

  constructor() {
    const page = getPage();
    page?.addEventListener("focus", () => this.setFocused(true));
    page?.addEventListener("blur", () => this.setFocused(false));
    page?.addEventListener("resize", this.updateWindowSize);
    page?.document.addEventListener("visibilitychange", () => this.setVisible(!page.document.hidden));
    page?.document.addEventListener(
      "fullscreenchange",
      action(() => {
        const { fullscreenElement, documentElement } = page.document;
        this.isFilledByPart = fullscreenElement !== null && fullscreenElement !== documentElement;
      }),
    );
  }

  /** Somebody is looking: pictures may move. */
  get isWatched(): boolean {
    return this.focused && this.visible;
  }

  @actionBound setFocused(focused: boolean): void {
    if (focused === this.focused) return;
    this.log.debug(`Window focus changed: ${focused}`);
    this.focused = focused;
    if (focused) this.lastFocusedAt = Date.now();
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
