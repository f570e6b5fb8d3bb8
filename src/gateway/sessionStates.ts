export type SessionState =
  "idle" | "initializing" | "authenticated" | "connecting" | "connected" | "switching" | "logging_out" | "error";

export type SessionEvent =
  | "initialize"
  | "token_loaded"
  | "no_token"
  | "start_connection"
  | "connection_ready"
  | "connection_failed"
  | "connection_closed"
  | "switch_account"
  | "switch_complete"
  | "switch_failed"
  | "logout"
  | "logout_complete"
  | "session_invalidated"
  | "reset";

const signedIn: SessionState[] = ["authenticated", "connecting", "connected"];

/** For each event, where it may happen and where it leads. Signing in, switching and signing out need no gateway. */
export const transitions: Record<SessionEvent, { from: SessionState[] | "any"; to: SessionState }> = {
  initialize: { from: ["idle"], to: "initializing" },
  token_loaded: { from: ["idle", "initializing", "error", ...signedIn], to: "authenticated" },
  no_token: { from: ["initializing"], to: "idle" },
  start_connection: { from: ["authenticated"], to: "connecting" },
  connection_ready: { from: ["authenticated", "connecting"], to: "connected" },
  connection_failed: { from: ["connecting"], to: "authenticated" },
  connection_closed: { from: ["connected"], to: "authenticated" },
  switch_account: { from: signedIn, to: "switching" },
  switch_complete: { from: ["switching"], to: "authenticated" },
  switch_failed: { from: ["switching"], to: "authenticated" },
  logout: { from: ["idle", "error", ...signedIn], to: "logging_out" },
  logout_complete: { from: ["logging_out"], to: "idle" },
  session_invalidated: { from: signedIn, to: "idle" },
  reset: { from: "any", to: "idle" },
};
