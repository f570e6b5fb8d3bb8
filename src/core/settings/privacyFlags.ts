export const Reach = {
  FRIENDS_OF_FRIENDS: 1,
  GUILD_MEMBERS: 2,
  EVERYONE: 4,
  FRIENDS_ONLY: 8,
  NOBODY: 16,
  SILENT_CALLS: 32,
} as const;

const GROUPS = Reach.FRIENDS_OF_FRIENDS | Reach.GUILD_MEMBERS;
const MODE_FLAGS = { nobody: Reach.NOBODY, everyone: Reach.EVERYONE, friends_only: Reach.FRIENDS_ONLY };

export type ReachMode = keyof typeof MODE_FLAGS | "custom";

export const withFlag = (flags: number, flag: number, isOn: boolean) => (isOn ? flags | flag : flags & ~flag);

export const getReachMode = (flags: number): ReachMode =>
  (["nobody", "everyone", "friends_only"] as const).find((mode) => flags & MODE_FLAGS[mode]) ?? "custom";

export const withReachMode = (flags: number, mode: ReachMode): number =>
  mode === "custom" ? flags & GROUPS || Reach.FRIENDS_OF_FRIENDS : MODE_FLAGS[mode];

/** Adds or removes a group of users in the custom mode. Without any group, only friends are left. */
export const withGroup = (flags: number, group: number, isOn: boolean): number =>
  withFlag(flags & ~(Reach.NOBODY | Reach.FRIENDS_ONLY | Reach.EVERYONE), group, isOn) || Reach.FRIENDS_ONLY;

/** Adds or removes a group that may send friend requests. "Everyone" includes the other two groups. */
export function withFriendSource(flags: number, source: number, isOn: boolean): number {
  if (isOn) return flags | source | (source === Reach.EVERYONE ? GROUPS : 0);
  return flags & ~source & ~Reach.EVERYONE;
}
