import { DELETABLE_MESSAGE_TYPES } from "@/core/api/constants";
import { Permissions } from "@/core/api/Permissions";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildVerificationStore } from "@/stores/guilds/GuildVerificationStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { UserStore } from "@/stores/users/UserStore";
import type { MessageRecord } from "./MessageRecord";

export interface MessagePermissions {
  canSendMessages: boolean;
  canAddReactions: boolean;
  canEditMessage: boolean;
  canDeleteMessage: boolean;
  canDeleteAttachment: boolean;
  canPinMessage: boolean;
  canSuppressEmbeds: boolean;
  canRemoveReactions: boolean;
}

/** Operations that staff has disabled in a guild, also for its owner. */
const Disabled = { SENDING: 16, REACTIONS: 32 } as const;

/** What the user may do with a message, here and now. */
export function getMessagePermissions(message: MessageRecord): MessagePermissions {
  const channel = ChannelStore.getChannel(message.channelId);
  const guildId = channel?.guildId;
  const guild = GuildStore.getGuild(guildId);
  const disabled = guild?.disabledOperations ?? 0;
  const isActive = channel !== undefined && !(disabled & Disabled.SENDING);
  const isOwn = message.isCurrentUserAuthor();
  const isPrivate = !guildId;
  const hasRight = (permission: bigint) =>
    !isPrivate && PermissionStore.can(permission, { channelId: message.channelId });
  const isAdmitted = isPrivate || GuildVerificationStore.canAccessGuild(guildId);
  const isTimedOut = GuildMemberStore.getMember(guildId, UserStore.currentUser?.id)?.isTimedOut() ?? false;

  const canDeleteMessage =
    isActive && DELETABLE_MESSAGE_TYPES.has(message.type) && (isOwn || hasRight(Permissions.MANAGE_MESSAGES));
  return {
    canSendMessages: isActive && (isPrivate || (isAdmitted && hasRight(Permissions.SEND_MESSAGES))),
    canAddReactions:
      channel !== undefined &&
      !message.blocked &&
      (isPrivate ||
        (!(disabled & Disabled.REACTIONS) && isAdmitted && !isTimedOut && hasRight(Permissions.ADD_REACTIONS))),
    canEditMessage: isActive && isOwn && message.isUserMessage() && !message.messageSnapshots,
    canDeleteMessage,
    canDeleteAttachment: isActive && isOwn,
    canPinMessage: isActive && message.isUserMessage() && (isPrivate || hasRight(Permissions.PIN_MESSAGES)),
    canSuppressEmbeds: isActive && message.isUserMessage() && (isOwn || (!isPrivate && canDeleteMessage)),
    canRemoveReactions: message.reactions.length > 0 && hasRight(Permissions.MANAGE_MESSAGES),
  };
}
