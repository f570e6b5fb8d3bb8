import { when } from "mobx";
import { expect, test, vi } from "vitest";
import { signInAsModerator } from "@/app/testing";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { SlowmodeStore } from "./SlowmodeStore";

test("a device whose clock was hours ahead for a moment doesn't lock its user out for hours", async () => {
  const { owner, channelId } = await signInAsModerator(0n);
  await owner.request("PATCH", `/channels/${channelId}`, { rate_limit_per_user: 10 });
  await when(() => ChannelStore.getChannel(channelId)?.rateLimitPerUser === 10);
  SlowmodeStore.recordMessageSend(channelId);
  expect(SlowmodeStore.getRemaining(channelId)).toBeGreaterThan(9000);

  const clock = vi.spyOn(Date, "now").mockReturnValue(Date.now() + 7_200_000);
  SlowmodeStore.recordMessageSend(channelId);
  clock.mockRestore();
  expect(SlowmodeStore.getRemaining(channelId)).toBe(0);
});
