// @vitest-environment happy-dom
import { expect, test } from "vitest";
import { aUser } from "@/stores/fixtures";
import { MessageRecord } from "@/stores/messages/MessageRecord";
import { render } from "@/uikit/testing";
import type { StreamItem } from "./buildMessageStream";
import { useShownItems } from "./useShownItems";

const items = Array.from({ length: 60 }, (_, index): StreamItem => {
  const id = String(1000 + index);
  const message = new MessageRecord({ id, channel_id: "1", author: aUser("2"), content: id, timestamp: "2025-05-05" });
  return { kind: "message", key: id, message, isGrouped: false, gap: "none" };
});

let shown: readonly StreamItem[] = [];
function List({ items, focus }: { items: readonly StreamItem[]; focus?: string }) {
  shown = useShownItems(items, { focus, beginning: undefined, isPinned: false }).shown;
  return null;
}

test("what the user reads stays if the first and the last drawn message are deleted together", () => {
  const draw = render(<List items={items} focus="1030" />);
  const edges = [shown[0], shown.at(-1)];
  draw(<List items={items.filter((item) => !edges.includes(item))} />);
  expect(shown).toContain(items[30]);
});
