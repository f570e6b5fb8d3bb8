import { MentionToastQueue } from "@/stores/messages/collections/MentionToastQueue";
import { NagbarStore } from "@/stores/nagbars/NagbarStore";
import type { Subject } from "../Subject";

export const navigation: Subject = {
  accountStores: [MentionToastQueue],
  events: {
    MESSAGE_DELETE: [({ id }) => MentionToastQueue.dequeue(id)],
    MESSAGE_DELETE_BULK: [({ ids }) => MentionToastQueue.dequeue(...ids)],
    RECENT_MENTION_DELETE: [({ message_id }) => MentionToastQueue.dequeue(message_id)],
    GUILD_CREATE: [({ properties }) => NagbarStore.handleGuildUpdate(properties)],
    GUILD_SYNC: [({ properties }) => NagbarStore.handleGuildUpdate(properties)],
    GUILD_UPDATE: [(data) => NagbarStore.handleGuildUpdate(data)],
  },
};
