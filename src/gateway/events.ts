import type { GatewayEvents } from "@/core/wire/events";

/** Events of the connection itself, beside the server's dispatches. */
interface ConnectionEvents {
  /** A new session has started; comes right before its READY. */
  CONNECTION_OPENED: { sessionId: string };
  /** The session was resumed, with nothing missed. */
  CONNECTION_RESUMED: { sessionId: string };
  /** The connection is lost. It comes back by itself: resumed, or as a fresh session. */
  CONNECTION_FAILED: Record<string, never>;
  /** The platform refuses something that was asked over the gateway, joining a voice channel for instance. */
  GATEWAY_ERROR: { code: string; message: string };
  /** The account was signed out, or another one takes its place: nothing of it may stay. */
  SIGNED_OUT: Record<string, never>;
}

export type Events = GatewayEvents & ConnectionEvents;

/** Each event's listeners, in calling order. */
export type EventTable = { readonly [Name in keyof Events]?: readonly ((data: Events[Name]) => void)[] };
