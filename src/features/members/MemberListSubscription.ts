import { reaction } from "mobx";
import { isEqual } from "@/core/util/isEqual";
import { WindowStore } from "@/core/window/WindowStore";
import type { Id } from "@/core/wire/common";
import type { RowRange } from "@/stores/members/MemberSidebarList";
import { MemberSidebarStore } from "@/stores/members/MemberSidebarStore";
import { initialMemberListRange } from "./memberRows";

const UNFOCUSED_MS = 60_000;
/** Dragging the scrollbar passes a new range in every frame. */
const THROTTLE_MS = 100;

/** Keeps a range of a channel's member list subscribed, except after a minute without window focus. */
export class MemberListSubscription {
  private range = initialMemberListRange;
  private throttle: ReturnType<typeof setTimeout> | undefined;
  private unfocusedTimer: ReturnType<typeof setTimeout> | undefined;
  private readonly stopWatchingFocus: () => void;

  constructor(
    private readonly guildId: Id,
    private readonly channelId: Id,
  ) {
    this.stopWatchingFocus = reaction(
      () => WindowStore.focused,
      (isFocused) => (isFocused ? this.send() : this.unsubscribeLater()),
    );
    this.send();
  }

  setRange(range: RowRange): void {
    if (isEqual(range, this.range)) return;
    this.range = range;
    if (!this.throttle) this.sendThrottled();
  }

  dispose(): void {
    this.stopWatchingFocus();
    clearTimeout(this.throttle);
    clearTimeout(this.unfocusedTimer);
    this.unsubscribe();
  }

  private sendThrottled(): void {
    const { range } = this;
    this.send();
    this.throttle = setTimeout(() => {
      this.throttle = undefined;
      if (range !== this.range) this.sendThrottled();
    }, THROTTLE_MS);
  }

  /** Also subscribes without focus: a window in the background can be scrolled. */
  private send(): void {
    clearTimeout(this.unfocusedTimer);
    MemberSidebarStore.subscribeToChannel(this.guildId, this.channelId, [this.range]);
    if (!WindowStore.focused) this.unsubscribeLater();
  }

  private unsubscribeLater(): void {
    clearTimeout(this.unfocusedTimer);
    this.unfocusedTimer = setTimeout(() => this.unsubscribe(), UNFOCUSED_MS);
  }

  private unsubscribe(): void {
    MemberSidebarStore.unsubscribeFromChannel(this.guildId, this.channelId);
  }
}
