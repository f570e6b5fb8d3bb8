// @vitest-environment happy-dom
import { act, createRef, Profiler } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import { normalizeVoiceState } from "@/core/wire/normalize/voice";
import { render } from "@/uikit/testing";
import type { VoiceParticipantSnapshot } from "@/voice/state/VoiceParticipantManager";
import { VoiceStateManager } from "@/voice/state/VoiceStateManager";
import { TileBar } from "./TileBar";

test("what others do redraws no tile: with a thousand in a call, the page would freeze", () => {
  onTestFinished(() => VoiceStateManager.reset());
  const change = (user_id: string, connection_id: string, self_mute = false) =>
    act(() => {
      const state = normalizeVoiceState({ user_id, connection_id, channel_id: "5", self_mute });
      VoiceStateManager.handleGatewayVoiceStateUpdate(state);
    });
  change("2", "c2");
  const participant = { userId: "2", connectionId: "c2" } as VoiceParticipantSnapshot;
  const redraw = vi.fn();
  render(
    <Profiler id="bar" onRender={redraw}>
      <TileBar participant={participant} displayName="Ben" tile={createRef()} onFullscreen={() => {}} />
    </Profiler>,
  );
  redraw.mockClear();
  change("3", "c3");
  change("3", "c3", true);
  expect(redraw).not.toHaveBeenCalled();
  change("2", "phone");
  expect(document.body.textContent).toBe("Ben(c2)");
});
