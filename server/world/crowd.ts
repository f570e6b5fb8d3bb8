/*
 * Builds a large community directly in the server's state. It adds three roles, then members with
 * random names, and then channels grouped under categories. Sizes that are left out count as zero,
 * and the community must already exist.
 */
import type { Id } from "../../src/core/wire.ts";
import { addUser } from "../accounts.ts";
import { addMember, addRole } from "../communities.ts";
import { newId } from "../ids.ts";
import { addRoom, CATEGORY, TEXT } from "../rooms.ts";
import { state } from "../state.ts";
import { chance } from "./scenes.ts";

const FIRST = "Ada Bea Cleo Dov Elif Finn Gus Hana Ivo Jun Kit Lior Maud Nils Odile Paz Quinn Rafa Sol Teo".split(" ");
const LAST = "Alm Berg Coral Dune Elm Ford Glen Hill Isle Jetty Key Loch Marsh Nook Oak Pier Quay Reef Sand Tarn".split(
  " ",
);

/** Fills a community with members who never sign in, some of them online, and with channels: to measure large ones. */
export function fillCommunity(guildId: Id, size: { members?: number; online?: number; channels?: number }): void {
  const community = state.communities.get(guildId)!;
  const random = chance(size.members ?? 1);
  // Relies on random() staying below 1: with 20 names, 0.55 gives index 11.
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)]!;
  const roles = ["Crew", "Regulars", "Guests"].map((name) => addRole(community, { name, hoist: true }).id);
  for (let number = 0; number < (size.members ?? 0); number++) {
    // The name's suffix counts full rounds of 10,000, so name and discriminator together stay
    // unique within a run. Member 12,345 gets discriminator 2345 and suffix 1.
    const discriminator = String(number % 10_000).padStart(4, "0");
    const username = `${pick(FIRST)}_${pick(LAST)}${Math.floor(number / 10_000)}`.toLowerCase();
    const { id } = addUser({ id: newId(), username, discriminator, global_name: `${pick(FIRST)} ${pick(LAST)}` });
    addMember(community, id, { roles: random() < 0.2 ? [pick(roles)] : [] });
    // The first members in order are the ones online, not a random choice.
    if (number < (size.online ?? 0))
      state.presences.set(id, {
        status: pick(["online", "idle", "dnd"]),
        afk: false,
        mobile: false,
        custom_status: null,
      });
  }
  let parent_id: Id | null = null;
  for (let number = 0; number < (size.channels ?? 0); number++) {
    // Channels 0, 20 and 40 become Sections 1, 2 and 3, and the 19 after each belong to it. As
    // number 0 is a category, each text channel has a parent.
    const isCategory = number % 20 === 0;
    const { channel } = addRoom({
      guild_id: guildId,
      type: isCategory ? CATEGORY : TEXT,
      name: isCategory ? `Section ${number / 20 + 1}` : `channel-${number}`,
      parent_id: isCategory ? null : parent_id,
      position: number + 10,
      permission_overwrites: [],
    });
    if (isCategory) parent_id = channel.id;
  }
}
