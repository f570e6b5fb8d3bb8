import { ChannelType } from "@/core/constants";
import { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MessageRecord } from "@/stores/messages/MessageRecord";
import { UserStore } from "@/stores/users/UserStore";

/** Belongs to no community, so nobody can reach it. */
export const sampleChannel = new ChannelRecord({ id: "0", type: ChannelType.GUILD_TEXT, name: "sample" });

/** Messages as the user might have written them, for settings that show what they do. */
export function createSampleMessages(samples: readonly { content: string; minute?: number }[]): MessageRecord[] {
  const author = UserStore.currentUser?.toJSON();
  if (!author) return [];
  const now = Date.now();
  return samples.map(
    ({ content, minute = 0 }, index) =>
      new MessageRecord({
        id: String(index + 1),
        channel_id: sampleChannel.id,
        author,
        content,
        timestamp: new Date(now + minute * 60_000).toISOString(),
      }),
  );
}
