import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { VoiceConnectionStore } from "../state/VoiceConnectionStore";
import { VoiceStateManager } from "../state/VoiceStateManager";

const getOwnConnectionIds = (channelId: Id) =>
  VoiceStateManager.getAllVoiceStatesInChannel(channelId)
    .filter((state) => state.user_id === UserStore.currentUserId)
    .map((state) => state.connection_id);

/**
 * Leaves connections whose id the server never sent. Only VOICE_SERVER_UPDATE has the id of a new connection. If that
 * event doesn't arrive in time, the connection is found by its voice state, even if the user has cancelled the join.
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
      // If there are two new connections, one is another device's, and nothing tells which.
      if (added && !another) leave(added);
    }, this.timeoutMs);
    const join = { channelId, timer };
    this.joins.add(join);
  }

  /** Forgets the newest join (in `channelId`, if given). Called when the gateway has accepted or refused it. */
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
