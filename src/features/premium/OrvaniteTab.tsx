import { observer } from "mobx-react-lite";
import { showUserSettingsTab } from "@/open/settings";
import { UserStore } from "@/stores/users/UserStore";
import { OrvaniteContent } from "./OrvaniteContent";

export const OrvaniteTab = observer(function OrvaniteTab() {
  const user = UserStore.currentUser;
  return user && <OrvaniteContent user={user} onShowTab={showUserSettingsTab} />;
});
