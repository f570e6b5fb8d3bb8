/*
 * Turns developer options into side effects through MobX reactions that watch the stores. One
 * repeats a typing mark, two keep or end a simulated web update, and one opens a modal. None is
 * disposed, so each further call would add another set.
 */
import { reaction, runInAction } from "mobx";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { UpdaterStore } from "@/core/shell/UpdaterStore";
import { TypingStore } from "@/stores/drafts/TypingStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { UserStore } from "@/stores/users/UserStore";
import { modal } from "@/uikit/modals/opener";

/** Half the time after which a user no longer counts as typing. */
const TYPING_REPEAT_MS = 5000;

const openGeoBlocked = modal(() => import("./GeoBlockedModal"), { key: "geo-blocked" });

/** Applies the developer options that take effect outside views. */
export function applyDeveloperOptions(): void {
  let timer: ReturnType<typeof setInterval> | undefined;
  // The first function returns a new array each time, so the effect runs whenever a value it read
  // changes.
  reaction(
    () =>
      [
        DeveloperOptionsStore.showMyselfTyping && SelectedChannelStore.currentChannelId,
        UserStore.currentUserId,
      ] as const,
    ([channelId, userId]) => {
      // Stops the old repeat before the early return, so that switching the option off or leaving
      // a channel ends it.
      clearInterval(timer);
      if (!channelId || !userId) return;
      const markTyping = () => TypingStore.startTyping(channelId, userId);
      markTyping();
      timer = setInterval(markTyping, TYPING_REPEAT_MS);
    },
    { fireImmediately: true },
  );
  // Without `fireImmediately`, starting with the option off causes no extra check.
  reaction(
    () => DeveloperOptionsStore.forceUpdateReady,
    (isOn) => !isOn && void UpdaterStore.checkForUpdates(true),
  );
  // A check turns this from false to true, the effect restores the update, and it is false again,
  // ready for the next check.
  reaction(
    // Each check for updates removes the simulated update.
    () => DeveloperOptionsStore.forceUpdateReady && !UpdaterStore.updateInfo.web.available,
    (isLacking) => {
      if (!isLacking) return;
      const web = { available: true, sha: null, buildNumber: null };
      runInAction(() => {
        UpdaterStore.updateInfo = { ...UpdaterStore.updateInfo, web };
      });
    },
    { fireImmediately: true },
  );
  reaction(
    () => DeveloperOptionsStore.mockGeoBlocked,
    (isOn) => isOn && openGeoBlocked(),
    { fireImmediately: true },
  );
}
