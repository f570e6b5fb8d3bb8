import { RelationshipType } from "../../src/core/api/constants.ts";
import type { Id } from "../../src/core/wire/common.ts";
import { addChannel, DM } from "../channels/storedChannels.ts";
import { isoTime, newId } from "../ids.ts";
import { state } from "../state.ts";
import { addUser } from "../users/accounts.ts";

/** Gives a user many friends, and DMs with the first of them, for benchmarks. Call it before the user connects. */
export function addAcquaintances(userId: Id, friends: number, conversations: number): Id[] {
  const account = state.accounts.get(userId)!;
  return Array.from({ length: friends }, (_, number) => {
    const id = newId();
    addUser({ id, username: `friend${number}`, global_name: `Friend ${number}` });
    account.relationships.set(id, { type: RelationshipType.FRIEND, since: isoTime(Date.now()), nickname: null });
    if (number < conversations) account.openDms.add(addChannel({ type: DM }, [userId, id]).record.id);
    return id;
  });
}
