import { isEqual } from "@/core/util/isEqual";
import type { VoiceStatePayload } from "@/gateway/payloads";

const CONFIRM_TIMEOUT_MS = 5000;

/** The value with which each flag switches something off. */
const OFF = { self_mute: true, self_deaf: true, self_video: false, self_stream: false } as const;
type Flag = keyof typeof OFF;
/** Another device may undo these, but turns on no camera and shares no screen. */
const UNDOABLE: readonly Flag[] = ["self_mute", "self_deaf"];

interface Callbacks {
  send(state: VoiceStatePayload): void;
  /** Another of the user's devices has changed this one's flag. */
  obey(flag: Flag, value: boolean): void;
}

/** Keeps the server's copy of the own voice state up to date, with at most one update in flight. */
export class VoiceStateSyncManager {
  private wanted: VoiceStatePayload | null = null;
  private serverState: VoiceStatePayload | null = null;
  /** Sent and not echoed yet, oldest first. Tells a late echo from another device's change. */
  private unconfirmed: VoiceStatePayload[] = [];
  private inFlight: ReturnType<typeof setTimeout> | undefined;

  constructor(private readonly callbacks: Callbacks) {}

  /** Changes made in one turn of the event loop go out as one. */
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
      // What this device says meanwhile reaches the server later: a mute by hand outlasts an unmute from elsewhere.
      const isSettled = !this.inFlight && isEqual(before, this.wanted);
      for (const flag of Object.keys(OFF) as Flag[]) {
        if (state[flag] === before[flag]) continue;
        if (state[flag] === OFF[flag] || (isSettled && UNDOABLE.includes(flag))) this.callbacks.obey(flag, state[flag]);
      }
    }
    // A server that won't take the wanted state is asked again after the time-out, not in a loop.
    if (echoed < 0 && this.inFlight && isEqual(this.unconfirmed.at(-1), this.wanted)) return;
    this.release();
  }

  /** After a gap in the gateway connection: what was in flight may be lost, and a fresh session knows nothing. */
  resend(): void {
    if (this.wanted) this.serverState = null;
    this.release();
  }

  /** Without a room nothing is sent, but other devices are still obeyed. */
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
