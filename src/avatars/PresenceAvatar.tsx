import { observer } from "mobx-react-lite";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { Avatar, type AvatarProps } from "./Avatar";

/** A user's picture with their current status. */
export const PresenceAvatar = observer(function PresenceAvatar(props: Omit<AvatarProps, "status" | "isMobileStatus">) {
  const { id } = props.user;
  return <Avatar {...props} status={PresenceStore.getStatus(id)} isMobileStatus={PresenceStore.isMobile(id)} />;
});
