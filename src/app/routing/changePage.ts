import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { RouterSync } from "@/router/RouterSync";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getWritingBarrier } from "@/stores/channels/getWritingBarrier";
import { MessageEditingStore } from "@/stores/messages/editing/MessageEditingStore";
import { beginTypeAhead } from "@/uikit/focus/typeAhead";

/** After a press on a link. What is typed from then on is for the channel that comes, however long its page takes. */
export function changePage({ pathname }: URL, navigate: () => void): void {
  const { guildId: leftGuildId, channelId: left } = RouterSync;
  const [, , guildId, channelId, messageId] = pathname.split("/");
  // The private side replaces sidebar and page at once: too much for the task of the press. The same frame shows it.
  const isLarge = Routes.isDMRoute(pathname) && !Routes.isDMRoute(location.pathname);
  if (isLarge && globalThis.scheduler) navigateBeforeNextPress(navigate);
  else navigate();
  // Channels of one community share the composer's place, which is never gone.
  const channel = guildId !== leftGuildId && !messageId ? ChannelStore.getChannel(channelId) : undefined;
  if (!channel || MobileLayoutStore.enabled || getWritingBarrier(channel)) return;
  // An edit that was begun there takes the focus.
  if (!MessageEditingStore.getEditingMessageId(channel.id)) beginTypeAhead(left, "");
}

/** In a task of its own, unless the browser handles a key or click before that. */
function navigateBeforeNextPress(navigate: () => void): void {
  const waiting = new AbortController();
  const { signal } = waiting;
  function run() {
    if (signal.aborted) return;
    waiting.abort();
    navigate();
  }
  for (const press of ["keydown", "click"]) window.addEventListener(press, run, { capture: true, signal });
  void scheduler.postTask(run, { priority: "user-blocking" });
}
