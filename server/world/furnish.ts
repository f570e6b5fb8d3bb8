import { addAccount } from "../accounts.ts";
import { addCommunity, addMember, addRole } from "../communities.ts";
import { newId } from "../ids.ts";
import { addPost } from "../posts.ts";
import { addRoom, CATEGORY, DM, TEXT, VOICE } from "../rooms.ts";
import { state } from "../state.ts";

const BEGINNING = Date.UTC(2024, 2, 1);
const MINUTE = 60_000;

/** Fills the platform with people and places. The same ones every time, so that addresses stay good. */
export function furnish(): void {
  if (state.users.size > 0) return;
  const then = () => newId(BEGINNING);
  const person = (username: string, global_name: string) =>
    addAccount({ id: then(), username, global_name, email: `${username}@example.org` }, "nembra-dawn").user.id;
  const alma = person("alma", "Alma Reyes");
  const juno = person("juno", "Juno Park");
  const tomas = person("tomas", "Tomas");

  const community = addCommunity({ id: then(), name: "Dawn Patrol", owner_id: alma });
  const guild_id = community.guild.id;
  const captain = addRole(community, { id: then(), name: "Wave captains", color: 0x3fd0a0, hoist: true });
  addMember(community, alma);
  addMember(community, juno, { nick: "Juno", roles: [captain.id] });
  addMember(community, tomas, { roles: [captain.id] });
  const place = (name: string, type: 0 | 2 | 4, parent_id: string | null, position: number) =>
    addRoom({ id: then(), guild_id, type, name, parent_id, position, permission_overwrites: [] });
  place("welcome", TEXT, null, 0);
  const talk = place("Surf talk", CATEGORY, null, 1).channel.id;
  const tides = place("tide-reports", TEXT, talk, 0);
  place("board-building", TEXT, talk, 1);
  const voice = place("Voice", CATEGORY, null, 2).channel.id;
  place("Morning check-in", VOICE, voice, 0);

  const lines = ["Buoy 44 shows **1.8 m at 13 s**, wind turning offshore by seven.", "Say no more, car is packed."];
  for (let number = 300; number > 0; number--)
    addPost(tides, [juno, tomas][number % 2]!, {
      id: newId(Date.now() - number * 7 * MINUTE),
      content: lines[number % 2]!,
    });

  const chat = addRoom({ id: then(), type: DM }, [alma, juno]);
  addPost(chat, juno, { id: newId(Date.now() - 5 * MINUTE), content: "did you see the forecast?" });
  for (const id of [alma, juno]) state.accounts.get(id)!.openDms.add(chat.channel.id);
}
