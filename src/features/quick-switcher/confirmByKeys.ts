import { goToConversation } from "@/stores/channels/privateChannelActions";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { beginTypeAhead } from "@/uikit/focus/typeAhead";
import { confirmQuickSwitcherSelection } from "./QuickSwitcherActionCreators";
import { getQuickSwitcherResultChannelId } from "./QuickSwitcherResult";
import { QuickSwitcherStore } from "./QuickSwitcherStore";

/** Goes to the selected row. Who types on is writing a message there already, and may have begun it. */
export function confirmByKeys(message = ""): void {
  const result = QuickSwitcherStore.getSelectedResult();
  if (!result || QuickSwitcherStore.pendingResult) return;
  if (result.type === "user" && !result.dmChannelId) {
    QuickSwitcherStore.hide();
    void goToConversation(result.user.id, message);
    return;
  }
  const { currentChannelId } = SelectedChannelStore;
  const isElsewhere = getQuickSwitcherResultChannelId(result) !== currentChannelId;
  if (isElsewhere && ["user", "group_dm", "text_channel"].includes(result.type))
    beginTypeAhead(currentChannelId, message);
  void confirmQuickSwitcherSelection();
}
