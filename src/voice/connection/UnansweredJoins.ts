import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { VoiceConnectionStore } from "../state/VoiceConnectionStore";
import { VoiceStateManager } from "../state/VoiceStateManager";

const getOwnConnectionIds = (channelId: Id) =>
  VoiceStateManager.getAllVoiceStatesInChannel(channelId)
    .filter((state) => state.user_id === UserStore.currentUserId)
    .map((state) => state.connection_id);

/**
 * Only VOICE_SERVER_UPDATE names a join's connection. If that never comes, the connection is recognised by its voice
 * state, so that it can still be left. This outlives the attempt, which the user may cancel meanwhile.
 */
export class UnansweredJoins {
  private readonly joins = new Set<{ channelId: Id; timer: ReturnType<typeof setTimeout> }>();

  constructor(private readonly timeoutMs: number) {}

  add(channelId: Id, leave: (connectionId: string) => void): void {
    const known = getOwnConnectionIds(channelId);
    const timer = setTimeout(() => {
      this.joins.delete(join);
      const [added, another] = getOwnConnectionIds(channelId).filter(
        (id) => !known.includes(id) && id !== VoiceConnectionStore.connectionId,
      );
      // With two, one is another device of the user's, and nothing tells which.
      if (added && !another) leave(added);
    }, this.timeoutMs);
    const join = { channelId, timer };
    this.joins.add(join);
  }

  /** The gateway has accepted or refused the newest join (of that channel, if it names one). */
  settle(channelId?: Id | null): void {
    const join = [...this.joins].findLast((one) => !channelId || one.channelId === channelId);
    if (!join) return;
    clearTimeout(join.timer);
    this.joins.delete(join);
  }

  reset(): void {
    for (const { timer } of this.joins) clearTimeout(timer);
    this.joins.clear();
  }
}
