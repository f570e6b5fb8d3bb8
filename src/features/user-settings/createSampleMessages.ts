import { ChannelStore } from "@/stores/channels/ChannelStore";
import { MessageRecord } from "@/stores/messages/MessageRecord";
import { UserStore } from "@/stores/users/UserStore";

/** Returns sample messages by the user in their personal notes, for the previews of settings. */
export function createSampleMessages(samples: readonly { content: string; minute?: number }[]) {
  const user = UserStore.currentUser;
  const channel = ChannelStore.getChannel(user?.id);
  if (!user || !channel) return null;
  const now = Date.now();
  const messages = samples.map(
    ({ content, minute = 0 }, index) =>
      new MessageRecord({
        id: String(index + 1),
        channel_id: channel.id,
        author: user.toJSON(),
        content,
        timestamp: new Date(now + minute * 60_000).toISOString(),
      }),
  );
  return { channel, messages };
}
