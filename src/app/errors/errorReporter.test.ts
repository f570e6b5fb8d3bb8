import { expect, test } from "vitest";
import { readBuildSettings } from "@/core/instance/PublicEnv";
import { signIn } from "../testing";
import { filterEvent, getReporterAddress } from "./errorReporter";

test.each([
  [{}, null],
  [{ PUBLIC_SENTRY_PROJECT_ID: "7" }, null],
  [
    { PUBLIC_SENTRY_PROJECT_ID: "/7/", PUBLIC_SENTRY_PUBLIC_KEY: "k" },
    "https://k@chat.example/error-reporting-proxy/7",
  ],
])("with the build settings %j, errors are reported to %s", (settings, expected) => {
  expect(getReporterAddress(readBuildSettings(settings), "https://chat.example")).toBe(expected);
});

test("a report contains no secrets, and network failures aren't reported", async () => {
  const { me } = await signIn();
  const event = {
    type: undefined,
    message: `Refused ${me.token}`,
    request: { url: "https://chat.example/reset#token=mailed", headers: { Referer: "https://chat.example/gift/code" } },
    exception: { values: [{ type: "SyntaxError", value: '"a private message" is not valid JSON' }] },
    extra: { __serialized__: { content: "a private message" } },
  };
  expect(filterEvent(event, {})).toEqual({
    message: "Refused [token]",
    exception: { values: [{ type: "SyntaxError", value: "[removed]" }] },
    request: { url: "https://chat.example/reset", headers: { Referer: "https://chat.example/gift/-" } },
  });
  expect(filterEvent(event, { originalException: new DOMException("", "TimeoutError") })).toBeNull();
});
