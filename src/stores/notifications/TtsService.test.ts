import { runInAction } from "mobx";
import { afterEach, expect, test, vi } from "vitest";
import { RouterSync } from "@/router/RouterSync";
import { NotificationStore, TTSNotificationMode } from "./NotificationStore";
import { TtsService } from "./TtsService";

afterEach(() => vi.unstubAllGlobals());

test.each([
  ["FOR_ALL_CHANNELS", ["stop", "here", "stop", "there"]],
  ["FOR_CURRENT_CHANNEL", ["stop", "here"]],
  ["NEVER", []],
] as const)("which arriving messages are read aloud: %s", (mode, expected) => {
  const heard: string[] = [];
  vi.stubGlobal("SpeechSynthesisUtterance", Error);
  vi.stubGlobal("speechSynthesis", {
    cancel: () => heard.push("stop"),
    speak: ({ message }: Error) => heard.push(message),
  });
  runInAction(() => {
    NotificationStore.ttsNotificationMode = TTSNotificationMode[mode];
    Object.assign(RouterSync, { guildId: "1", channelId: "2" });
  });
  for (const [tts, channel_id, content] of [
    [true, "2", "here||secret||"],
    [true, "3", "there"],
    [true, "2", "  "],
    [false, "2", "plain"],
  ] as const)
    TtsService.handleIncomingTtsMessage({ tts, channel_id, content }, (text) => text.replace("||secret||", ""));
  expect(heard).toEqual(expected);
});
