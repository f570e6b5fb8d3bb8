import { expect, test } from "vitest";
import { ComponentDispatch } from "./ComponentDispatch";

test("an event that may wait reaches its first listener, others are lost", () => {
  const event = { channelId: "1", open: true };
  ComponentDispatch.safeDispatch("TEXTAREA_AUTOCOMPLETE_CHANGED", event);
  ComponentDispatch.safeDispatch("TEXTAREA_AUTOCOMPLETE_CHANGED", { ...event, open: false });
  ComponentDispatch.dispatch("MESSAGE_SENT");
  const heard: unknown[] = [];
  const stops = [
    ComponentDispatch.subscribe("TEXTAREA_AUTOCOMPLETE_CHANGED", (payload) => heard.push(payload.open)),
    ComponentDispatch.subscribe("MESSAGE_SENT", () => heard.push("sent")),
  ];
  expect(heard).toEqual([true, false]);
  for (const stop of stops) stop();
  ComponentDispatch.dispatch("MESSAGE_SENT");
  expect(heard).toHaveLength(2);
});
