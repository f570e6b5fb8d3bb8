import { t } from "@lingui/core/macro";
import { FAVORITES_GUILD_ID, ME } from "@/core/api/constants";
import { followLink } from "@/open/links";
import { openUserSettings } from "@/open/settings";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { ensureDMChannel } from "@/stores/channels/privateChannelActions";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { describeFormError, inOneLine } from "@/uikit/forms/describeFormError";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { getQuickSwitcherResultChannelId, type QuickSwitcherRow } from "./QuickSwitcherResult";
import { QuickSwitcherStore } from "./QuickSwitcherStore";

/** Goes where a row leads or does what it says, and closes the switcher, also when that fails. */
export async function selectQuickSwitcherResult(result: QuickSwitcherRow): Promise<void> {
  if (!QuickSwitcherStore.isOpen || QuickSwitcherStore.pendingResult) return;
  // One that is closed meanwhile has been called off, and one that is opened after it is another.
  const taken = { ...result };
  const isStillWanted = () => QuickSwitcherStore.pendingResult === taken;
  QuickSwitcherStore.setPendingResult(taken);
  try {
    await carryOut(result, isStillWanted);
  } finally {
    if (isStillWanted()) QuickSwitcherStore.hide();
  }
}

function carryOut(result: QuickSwitcherRow, isStillWanted: () => boolean): Promise<void> | void {
  if (result.viewContext === FAVORITES_GUILD_ID) {
    return transitionTo(Routes.favoritesChannel(getQuickSwitcherResultChannelId(result)));
  }
  switch (result.type) {
    case "user":
      if (result.dmChannelId) return transitionTo(Routes.dmChannel(result.dmChannelId));
      return beginConversation(result.user.id, isStillWanted);
    case "group_dm":
    case "text_channel":
    case "voice_channel":
      return transitionTo(Routes.channel(result.channel));
    case "guild":
      return returnTo(result.guild.id);
    case "virtual_guild":
      if (result.virtualGuildType === "home") return returnTo(ME);
      return transitionTo(Routes.favoritesChannel(SelectedChannelStore.getValidatedFavoritesChannel()));
    case "settings":
      return openUserSettings({ initialTab: result.settingsTab.type, initialSubtab: result.settingsSubtab });
    case "quick_action":
      return result.action();
    case "link":
      return followLink(result.url);
  }
}

async function beginConversation(userId: string, isStillWanted: () => boolean): Promise<void> {
  try {
    const channelId = await ensureDMChannel(userId);
    if (isStillWanted()) transitionTo(Routes.dmChannel(channelId));
  } catch (error) {
    const fallback = t`This couldn't be opened. Check your connection and try again.`;
    if (isStillWanted()) ToastStore.error(inOneLine(describeFormError(error, fallback)));
  }
}

/** To the channel that was open there last. */
function returnTo(place: string): void {
  transitionTo(Routes.guildChannel(place, SelectedChannelStore.getLastChannelId(place)));
}
