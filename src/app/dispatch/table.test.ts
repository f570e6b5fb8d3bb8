import { when } from "mobx";
import { expect, onTestFinished, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildAvailabilityStore } from "@/stores/guilds/GuildAvailabilityStore";
import { readyFor } from "../../../server/gateway/ready.ts";
import { state } from "../../../server/state.ts";

test("READY may leave out empty lists and fields that can be derived", async () => {
  const { platform, me, guildId, channelId } = await signIn(1);
  const session = [...state.sessions.values()].find(({ login }) => login.userId === me.id)!;
  const { session_id, user, user_settings, guilds, presences, feature_flags } = readyFor(session);
  const channels = guilds[0]!.channels.map(({ guild_id, ...channel }) => channel);
  const sparse = [
    { ...guilds[0], channels },
    { id: "404", unavailable: true },
  ];
  const complaints = vi.spyOn(console, "error");
  onTestFinished(() => complaints.mockRestore());
  const d = { session_id, user, user_settings, guilds: sparse, presences, feature_flags };
  platform.sendFrame(me.id, { op: 0, t: "READY", d });
  await when(() => GuildAvailabilityStore.totalUnavailableGuilds === 1);
  const errors = complaints.mock.calls.flat().filter((part) => part instanceof Error);
  // Without isolation, a request of an earlier test may still fail.
  expect(errors.filter((error) => !(error instanceof HTTPResponseError))).toEqual([]);
  expect(ChannelStore.getChannel(channelId)?.guildId).toBe(guildId);
});
