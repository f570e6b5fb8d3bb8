import { FAVORITES_GUILD_ID, ME } from "@/core/api/constants";
import { followLink } from "@/open/links";
import { openUserSettings } from "@/open/settings";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { goToConversation } from "@/stores/channels/privateChannelActions";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { getQuickSwitcherResultChannelId, type QuickSwitcherRow } from "./QuickSwitcherResult";
import { QuickSwitcherStore } from "./QuickSwitcherStore";

/** Opens the row's target or runs its action. Then closes the switcher, even after a failure. */
export async function selectQuickSwitcherResult(result: QuickSwitcherRow): Promise<void> {
  if (!QuickSwitcherStore.isOpen || QuickSwitcherStore.pendingResult) return;
  // A copy, to recognise this choice: before the answer arrives, the switcher may be closed and opened again.
  const taken = { ...result };
  const isStillWanted = () => QuickSwitcherStore.pendingResult === taken;
  QuickSwitcherStore.setPendingResult(taken);
  try {
    await executeResult(result);
  } finally {
    if (isStillWanted()) QuickSwitcherStore.hide();
  }
}

/** Closes the switcher first: a message being edited in the channel takes no focus while a dialog is open. */
function goTo(path: string): void {
  QuickSwitcherStore.hide();
  transitionTo(path);
}

function executeResult(result: QuickSwitcherRow): unknown {
  if (result.viewContext === FAVORITES_GUILD_ID) {
    return goTo(Routes.favoritesChannel(getQuickSwitcherResultChannelId(result)));
  }
  switch (result.type) {
    case "user":
      if (result.dmChannelId) return goTo(Routes.dmChannel(result.dmChannelId));
      // `goToConversation` reports its own failure, and blocks typing until the conversation is open.
      QuickSwitcherStore.hide();
      return goToConversation(result.user.id);
    case "group_dm":
    case "text_channel":
    case "voice_channel":
      return goTo(Routes.channel(result.channel));
    case "guild":
      return openLastChannel(result.guild.id);
    case "virtual_guild":
      if (result.virtualGuildType === "home") return openLastChannel(ME);
      return goTo(Routes.favoritesChannel(SelectedChannelStore.getValidatedFavoritesChannel()));
    case "settings":
      return openUserSettings({ initialTab: result.settingsTab.type, initialSubtab: result.settingsSubtab });
    case "quick_action":
      return result.action();
    case "link":
      return followLink(result.url);
  }
}

/** Opens the last opened channel of a community or of `@me`. */
function openLastChannel(place: string): void {
  goTo(Routes.guildChannel(place, SelectedChannelStore.getLastChannelId(place)));
}
