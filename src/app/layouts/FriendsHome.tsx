import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { ME } from "@/core/api/constants";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { afterPaint } from "@/uikit/util/afterPaint";
import { onDemand } from "@/uikit/util/onDemand";

const DMFriendsView = onDemand(() => import("@/features/friends/home/DMFriendsView"));

/** The friends page, shown while no conversation is open. Phones show the list of conversations instead. */
export const FriendsHome = observer(function FriendsHome() {
  const isPhone = MobileLayoutStore.isMobileLayout();
  useEffect(() => {
    if (!isPhone) SelectedChannelStore.clearGuildSelection(ME);
  }, [isPhone]);
  // The page loads after the next frame, as the click that leads here already builds a new sidebar.
  const [isDue, setIsDue] = useState(DMFriendsView.isLoaded);
  useEffect(() => afterPaint(() => setIsDue(true)), []);
  return isPhone || !isDue ? null : <DMFriendsView />;
});
