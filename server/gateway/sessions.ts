import { removeTemporaryMembers } from "../guilds/members.ts";
import { type Session, state } from "../state.ts";
import { leaveVoice } from "../voice/voice.ts";
import { refreshPresence } from "./presence.ts";

/** How long a disconnected session can be resumed, and how long its voice connections last. */
const RESUMABLE_MS = 240_000;
const VOICE_MS = 30_000;

/** Keeps a disconnected session resumable. Until it expires, other users see its presence unchanged. */
export function awaitResume(session: Session): void {
  session.socket = null;
  session.closing = [
    setTimeout(() => hangUp(session), VOICE_MS).unref(),
    setTimeout(() => endSession(session), RESUMABLE_MS).unref(),
  ];
}

export function endSession(session: Session): void {
  const { userId } = session.login;
  for (const timer of session.closing) clearTimeout(timer);
  state.sessions.delete(session.id);
  hangUp(session);
  refreshPresence(userId);
  removeTemporaryMembers(userId);
}

function hangUp({ voice }: Session): void {
  for (const id of voice) if (state.voice.has(id)) leaveVoice(state.voice.get(id)!);
}
