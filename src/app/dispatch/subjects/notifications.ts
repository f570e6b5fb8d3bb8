import {
  clearChannelNotifications,
  handleMessageCreate,
  handleRelationshipNotification,
} from "@/features/notifications/notificationEvents";
import { MentionToastQueue } from "@/stores/notifications/MentionToastQueue";
import { NotificationStore } from "@/stores/notifications/NotificationStore";
import { FriendsTabHolder } from "@/stores/relationships/FriendsTabHolder";
import type { Subject } from "../Subject";

export const notifications: Subject = {
  accountStores: [FriendsTabHolder, MentionToastQueue, NotificationStore],
  events: {
    MESSAGE_CREATE: [handleMessageCreate, (data) => MentionToastQueue.handleMessageCreate(data)],
    MESSAGE_ACK: [clearChannelNotifications],
    MESSAGE_DELETE: [clearChannelNotifications, ({ id }) => MentionToastQueue.dequeue(id)],
    MESSAGE_DELETE_BULK: [clearChannelNotifications, ({ ids }) => MentionToastQueue.dequeue(...ids)],
    RELATIONSHIP_ADD: [handleRelationshipNotification],
    RELATIONSHIP_UPDATE: [handleRelationshipNotification],
  },
};
