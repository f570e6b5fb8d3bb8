import type { GatewayEvents } from "@/core/wire/events";

/** What the connection itself has to tell, beside the platform's dispatches. */
export interface ConnectionEvents {
  /** A fresh session stands; comes right before its READY. */
  CONNECTION_OPENED: { sessionId: string };
  /** The former session goes on, with nothing missed. */
  CONNECTION_RESUMED: { sessionId: string };
  /** The connection is lost. It comes back by itself: resumed, or as a fresh session. */
  CONNECTION_FAILED: Record<string, never>;
  /** The platform refuses something that was asked over the gateway, joining a voice channel for instance. */
  GATEWAY_ERROR: { code: string; message: string };
  /** The account was signed out, or another one takes its place: nothing of it may stay. */
  SIGNED_OUT: Record<string, never>;
}

export type Events = GatewayEvents & ConnectionEvents;

/** For each event its listeners, in the order in which they hear it. */
export type EventTable = { readonly [Name in keyof Events]?: readonly ((data: Events[Name]) => void)[] };
