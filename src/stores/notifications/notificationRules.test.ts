import { runInAction, when } from "mobx";
import { expect, onTestFinished, test, vi } from "vitest";
import { applyEvent } from "@/app/dispatch/testing";
import { signIn } from "@/app/testing";
import { timestampToSnowflake } from "@/core/api/snowflake";
import { LocalPresenceStore } from "@/core/settings/LocalPresenceStore";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Message } from "@/core/wire/messages";
import { normalizeMessage } from "@/core/wire/normalize/messages";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { aChannel, aUser } from "@/stores/fixtures";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { MentionToastQueue } from "@/stores/messages/collections/MentionToastQueue";
import { RecentMentionsStore } from "@/stores/messages/collections/RecentMentionsStore";
import { GuildReadStateStore } from "@/stores/readStates/GuildReadStateStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { shouldNotify } from "./notificationRules";
import { type SettingsChanges, UserGuildSettingsStore } from "./UserGuildSettingsStore";

const setLayout = (isPhone: boolean) => runInAction(() => Object.assign(MobileLayoutStore, { enabled: isPhone }));

test("which marks and notifications an unseen message causes on a phone", async () => {
  setLayout(true);
  onTestFinished(() => void setLayout(false));
  const { me, others, guildId, channelId } = await signIn(3);
  const [ben, troll] = others as [typeof me, typeof me];
  const role = await me.request("POST", `/guilds/${guildId}/roles`, { name: "Crew" });
  await me.request("PUT", `/guilds/${guildId}/members/${me.id}/roles/${role.id}`);
  const adult = await me.request("POST", `/guilds/${guildId}/channels`, { name: "adult", type: 0 });
  await me.request("PATCH", `/channels/${adult.id}`, { nsfw: true });
  const group = aChannel(timestampToSnowflake(Date.now()), { type: 3, recipients: [aUser(ben.id), aUser(troll.id)] });
  applyEvent("CHANNEL_CREATE", group);
  await me.request("PUT", `/users/@me/relationships/${troll.id}`, { type: 2 });
  await when(() =>
    Boolean(
      GuildMemberStore.getMember(guildId, me.id)?.roles.has(role.id) &&
        ChannelStore.getChannel(adult.id)?.nsfw &&
        RelationshipStore.isBlocked(troll.id),
    ),
  );
  const { parentId } = ChannelStore.getChannel(channelId)!;
  const by = ({ id }: { id: string }) => ({ author: { id, username: "somebody" } });
  const toMe = { mentions: [by(me).author] };
  const toCrew = { mention_roles: [role.id] };
  const toAll = { mention_everyone: true };
  const inGroup = { channel_id: group.id, guild_id: undefined };
  const mute = (id: string) => ({ channel_overrides: { [id]: { muted: true } } });
  const onlyMentions = { message_notifications: 1 } as const;

  const cases: [string, SettingsChanges, object, string][] = [
    ["plain", {}, {}, "bold rail notification"],
    ["own", {}, { ...by(me), ...toAll }, ""],
    ["by somebody blocked", {}, by(troll), ""],
    ["a mention by somebody blocked", {}, { ...by(troll), ...toMe }, ""],
    ["silent", {}, { flags: 4096, ...toMe }, "bold badge rail inbox"],
    ["behind the age gate", {}, { channel_id: adult.id, ...toMe }, "bold badge rail"],
    ["to me", {}, toMe, "bold badge rail notification toast inbox"],
    ["no mention, only mentions wanted", onlyMentions, {}, "bold rail"],
    ["to me, only mentions wanted", onlyMentions, toMe, "bold badge rail notification toast inbox"],
    ["to a role", onlyMentions, toCrew, "bold badge rail notification toast inbox"],
    ["to a role, suppressed", { ...onlyMentions, suppress_roles: true }, toCrew, "bold rail inbox"],
    ["to everyone", onlyMentions, toAll, "bold badge rail notification toast inbox"],
    ["to everyone, suppressed", { ...onlyMentions, suppress_everyone: true }, toAll, "bold rail inbox"],
    ["to me, nothing wanted", { message_notifications: 2 }, toMe, "bold badge rail inbox"],
    ["plain, community muted", { muted: true }, {}, "bold"],
    ["to me, community muted", { muted: true }, toMe, "bold badge rail notification toast inbox"],
    ["to everyone, community muted", { muted: true }, toAll, "bold badge rail inbox"],
    ["plain, category muted", mute(parentId!), {}, "bold"],
    ["to me, category muted", mute(parentId!), toMe, "bold badge rail inbox"],
    ["plain, channel muted", mute(channelId), {}, "bold"],
    ["to me, channel muted", mute(channelId), toMe, "bold badge rail inbox"],
    ["in a group", {}, inGroup, "bold badge rail notification"],
    ["in a group, to me", {}, { ...inGroup, ...toMe }, "bold badge rail notification toast inbox"],
    ["in a group, by somebody blocked", {}, { ...inGroup, ...by(troll) }, ""],
    ["in a muted group", mute(group.id), inGroup, "bold"],
    ["in a muted group, to me", mute(group.id), { ...inGroup, ...toMe }, "bold badge rail inbox"],
  ];
  const flags = { message_notifications: 0, muted: false, suppress_roles: false, suppress_everyone: false } as const;
  const defaults = { ...flags, channel_overrides: { [channelId]: null, [parentId!]: null, [group.id]: null } };
  const found = cases.map(([name, settings, changes], index) => {
    const id = timestampToSnowflake(Date.now() + index);
    const raw = { id, channel_id: channelId, guild_id: guildId, content: "Hi", ...by(ben), ...changes };
    const message = normalizeMessage(raw) as Message;
    const place = message.channel_id === group.id ? "@me" : guildId;
    for (const scope of [guildId, "@me"]) UserGuildSettingsStore.changeSettings(scope, defaults);
    UserGuildSettingsStore.changeSettings(place, settings);
    for (const channel of [channelId, adult.id, group.id]) ReadStateStore.ack(channel);
    MentionToastQueue.reset();
    applyEvent("MESSAGE_CREATE", raw);
    const outcome = {
      bold: ReadStateStore.hasUnread(message.channel_id),
      badge: ReadStateStore.getMentionCount(message.channel_id),
      rail: GuildReadStateStore.hasUnread(place),
      notification: shouldNotify(message),
      toast: MentionToastQueue.current,
      inbox: RecentMentionsStore.recentMentions.some((mention) => mention.id === id),
    };
    const happened = Object.entries(outcome).flatMap(([what, happens]) => (happens ? what : []));
    return [name, settings, changes, happened.join(" ")];
  });
  expect(found).toEqual(cases);

  // "Do not disturb" is chosen on another device while this one is away.
  const { id } = await ben.request("POST", `/channels/${channelId}/messages`, { content: `<@${me.id}>` });
  const message = await me.request("GET", `/channels/${channelId}/messages/${id}`);
  expect(shouldNotify(normalizeMessage(message))).toBe(true);
  const away = vi.spyOn(LocalPresenceStore, "afk", "get").mockReturnValue(true);
  onTestFinished(() => {
    away.mockRestore();
    LocalPresenceStore.updatePresence();
  });
  await me.request("PATCH", "/users/@me/settings", { status: "dnd" });
  await when(() => UserSettingsStore.status === "dnd");
  expect(shouldNotify(normalizeMessage(message))).toBe(false);
});
