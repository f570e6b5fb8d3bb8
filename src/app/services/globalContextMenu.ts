import { openUserMenu } from "@/open/people";
import { UserStore } from "@/stores/users/UserStore";
import { getSelectedText } from "@/uikit/util/getSelectedText";

/** Handles right-clicks that no view has handled: opens a user's menu, and hides the browser's where it is useless. */
export function handleGlobalContextMenu(event: MouseEvent): void {
  const { target } = event;
  if (event.defaultPrevented || !(target instanceof Element)) return;
  const { userId, guildId, channelId } = target.closest<HTMLElement>("[data-user-id]")?.dataset ?? {};
  const user = UserStore.getUser(userId);
  if (user) {
    void openUserMenu(event, { user, guildId, channelId });
    return;
  }
  const isUseful =
    target.closest(
      'input, textarea, [contenteditable]:not([contenteditable="false"]), a[href]:not([href=""]), img[src]:not([src=""])',
    ) || getSelectedText();
  if (!isUseful) event.preventDefault();
}
