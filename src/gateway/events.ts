import type { GatewayEvents } from "@/core/wire/events";

/** Events of the connection itself, in addition to the server's dispatches. */
interface ConnectionEvents {
  /** A new session has started. This event comes right before its READY. */
  CONNECTION_OPENED: { sessionId: string };
  /** The session was resumed, and all missed events have arrived. */
  CONNECTION_RESUMED: { sessionId: string };
  /** The connection is lost. The client reconnects by itself, and resumes the session or starts a new one. */
  CONNECTION_FAILED: Record<string, never>;
  /** The platform has refused a request over the gateway, for example to join a voice channel. */
  GATEWAY_ERROR: { code: string; message: string };
  /** The account was signed out or replaced by another one: the stores must drop all of its data. */
  SIGNED_OUT: Record<string, never>;
}

export type Events = GatewayEvents & ConnectionEvents;

/** Each event's listeners, in calling order. */
export type EventTable = { readonly [Name in keyof Events]?: readonly ((data: Events[Name]) => void)[] };
