import { isEqual } from "@/core/util/isEqual";
import type { VoiceStatePayload } from "@/gateway/payloads";

const CONFIRM_TIMEOUT_MS = 5000;

/** The value with which each flag switches something off. */
const OFF = { self_mute: true, self_deaf: true, self_video: false, self_stream: false } as const;
type Flag = keyof typeof OFF;
/** The flags that another device may change both ways. It can turn off camera and screen share, but not on. */
const REVERSIBLE_FLAGS: readonly Flag[] = ["self_mute", "self_deaf"];

interface Callbacks {
  send(state: VoiceStatePayload): void;
  /** Called when another of the user's devices has changed a flag of this window's connection. */
  applyRemoteFlag(flag: Flag, value: boolean): void;
}

/** Keeps the server's copy of this connection's voice state up to date, with at most one update in flight. */
export class VoiceStateSyncManager {
  private wanted: VoiceStatePayload | null = null;
  private serverState: VoiceStatePayload | null = null;
  /** The sent states that the server hasn't echoed yet, oldest first. Any other state it sends is another device's. */
  private unconfirmed: VoiceStatePayload[] = [];
  private inFlight: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly callbacks: Callbacks) {}

  /** Sets the state that the server should have. Changes made in one turn of the event loop are sent as one update. */
  requestState(state: VoiceStatePayload): void {
    this.wanted = state;
    this.scheduleFlush();
  }

  confirmServerState(state: VoiceStatePayload): void {
    const before = this.serverState?.connection_id === state.connection_id ? this.serverState : null;
    this.serverState = state;
    const echoed = this.unconfirmed.findIndex((sent) => isEqual(sent, state));
    this.unconfirmed.splice(0, echoed + 1);
    if (echoed < 0 && before) {
      // A change made here has priority until the server confirms it: a mute here overrides another device's unmute.
      const isSettled = !this.inFlight && isEqual(before, this.wanted);
      for (const flag of Object.keys(OFF) as Flag[]) {
        if (state[flag] === before[flag]) continue;
        if (state[flag] === OFF[flag] || (isSettled && REVERSIBLE_FLAGS.includes(flag)))
          this.callbacks.applyRemoteFlag(flag, state[flag]);
      }
    }
    // A server that won't take the wanted state is asked again after the time-out, not in a loop.
    if (echoed < 0 && this.inFlight && isEqual(this.unconfirmed.at(-1), this.wanted)) return;
    this.release();
  }

  /** Called after a gap in the gateway connection: an update may be lost, and a fresh session has no voice state. */
  resend(): void {
    if (this.wanted) this.serverState = null;
    this.release();
  }

  /** Sends nothing until the next `requestState`. Flags that other devices change are still applied. */
  pause(): void {
    this.wanted = null;
    this.unconfirmed = [];
    this.release();
  }

  private release(): void {
    clearTimeout(this.inFlight);
    this.inFlight = undefined;
    this.scheduleFlush();
  }

  private scheduleFlush(): void {
    queueMicrotask(() => {
      const { wanted } = this;
      if (!wanted || this.inFlight || isEqual(wanted, this.serverState)) return;
      this.unconfirmed = [...this.unconfirmed.slice(-7), wanted];
      this.inFlight = setTimeout(() => this.release(), CONFIRM_TIMEOUT_MS);
      this.callbacks.send(wanted);
    });
  }
}
