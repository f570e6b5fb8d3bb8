import { plural, t } from "@lingui/core/macro";
import { ChatsCircleIcon } from "@phosphor-icons/react/dist/csr/ChatsCircle";
import { observer } from "mobx-react-lite";
import { ME } from "@/core/api/constants";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { usePath } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import styles from "./GuildList.module.css";
import { RailItem } from "./RailItem";

export const DirectMessagesButton = observer(function DirectMessagesButton() {
  const requestCount = RelationshipStore.incomingRequests.length;
  const isInDMs = usePath(Routes.isDMRoute);
  const isSpecialPage = usePath(Routes.isSpecialPage);
  function getPath() {
    const lastDM = isInDMs || MobileLayoutStore.enabled ? null : SelectedChannelStore.getLastChannelId(ME);
    return lastDM ? Routes.dmChannel(lastDM) : Routes.ME;
  }
  return (
    <RailItem
      to={getPath}
      name={t`Direct Messages`}
      isSelected={isInDMs || isSpecialPage}
      mentionCount={requestCount}
      description={
        requestCount > 0 ? plural(requestCount, { one: "# friend request", other: "# friend requests" }) : undefined
      }
    >
      <span className={styles.home}>
        <ChatsCircleIcon size={26} weight="fill" />
      </span>
    </RailItem>
  );
});
