import { RelationshipType } from "@/core/api/constants";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents } from "@/core/wire/events";
import type { Message } from "@/core/wire/messages";
import { receiveMessage } from "@/stores/messages/MessageRecord";
import { isDoNotDisturb, shouldNotify } from "@/stores/notifications/notificationRules";
import { ReadingStore } from "@/stores/readStates/ReadingStore";
import { FriendsTabHolder } from "@/stores/relationships/FriendsTabHolder";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { UserStore } from "@/stores/users/UserStore";
import { NotificationStore } from "./NotificationStore";

// This file decides what to announce, and is loaded at the start. `notifier` announces it, and is loaded later.

type Notifier = typeof import("./notifier");

let loading: Promise<Notifier> | undefined;

export function loadNotifier(): Promise<Notifier> {
  loading ??= import("./notifier");
  return loading;
}

function notify(use: (notifier: Notifier) => void | Promise<void>): void {
  loadNotifier()
    .then(use)
    .catch((error) => {
      loading = undefined;
      new Logger("NotificationStore").error("Failed to show notification", error);
    });
}

export function handleMessageCreate(data: Message): void {
  if (!shouldNotify(data) || !NotificationStore.markNotified(data.id)) return;
  if (ReadingStore.visibleChannelId === data.channel_id) return;
  const message = receiveMessage(data);
  notify(async (notifier) => {
    if (!(await ReadingStore.isVisibleElsewhere(message.channelId))) notifier.announceMessage(message);
  });
}

export function handleRelationshipNotification({ type, id }: GatewayEvents["RELATIONSHIP_ADD"]): void {
  const isRequest = type === RelationshipType.INCOMING_REQUEST;
  const user = UserStore.getUser(id);
  if (!user || !(isRequest || type === RelationshipType.FRIEND)) return;
  if (!NotificationStore.browserNotificationsEnabled || isDoNotDisturb()) return;
  if (!NotificationStore.markNotified(`relationship_${type}_${id}`)) return;
  if (isRequest) FriendsTabHolder.opensOnPending = true;
  notify((notifier) => notifier.announceFriend(user, isRequest));
}

/** Must run before `RelationshipStore` handles the event: only a new type is announced, not a new nickname. */
export function handleRelationshipUpdate(data: GatewayEvents["RELATIONSHIP_UPDATE"]): void {
  if (RelationshipStore.getRelationship(data.id)?.type !== data.type) handleRelationshipNotification(data);
}

export function clearChannelNotifications({ channel_id }: { channel_id: Id }): void {
  if (loading !== undefined) notify((notifier) => notifier.clearChannel(channel_id));
}
