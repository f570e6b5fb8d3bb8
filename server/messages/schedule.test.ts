import { expect, test } from "vitest";
import { isoTime } from "../ids.ts";
import { state } from "../state.ts";
import { testTools } from "../testing/testTools.ts";
import { schedule } from "./schedule.ts";

test("a scheduled message whose channel was deleted becomes invalid, with the reason", async () => {
  const { accounts, channel_id } = testTools.world(1);
  const { user_id: userId } = accounts[0]!;
  const now = isoTime();
  const view = {
    id: "1",
    created_at: now,
    channel_id,
    scheduled_at: now,
    scheduled_local_at: now.slice(0, 16),
    timezone: "UTC",
    payload: { content: "Too late", flags: 0, attachments: [] },
    status: "pending" as const,
  };
  schedule(state.accounts.get(userId)!, state.channels.get(channel_id)!, {
    view,
    userId,
    input: { content: "Too late" },
  });
  state.channels.delete(channel_id);
  await expect.poll(() => view).toMatchObject({ status: "invalid", status_reason: expect.stringContaining("channel") });
});
