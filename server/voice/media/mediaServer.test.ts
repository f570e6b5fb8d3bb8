/*
 * Drives one voice connection through its whole life over real sockets. It creates a voice
 * channel, joins it through the gateway, and opens signalling sockets with the token and endpoint
 * from VOICE_SERVER_UPDATE. The steps depend on their order: the last one leaves the channel and
 * then tries the same token again.
 */
import { once } from "node:events";
import { SignalResponse } from "@livekit/protocol";
import { expect, onTestFinished, test } from "vitest";
import { WebSocket } from "ws";
import { startPlatform } from "../../testing/startPlatform.ts";
import { connect, identify, requester } from "../../testing/testClient.ts";

test("a voice token works only while its connection is in the channel; a bad request ends its socket", async () => {
  const platform = await startPlatform();
  onTestFinished(() => platform.close());
  const { accounts, guild_id } = platform.world(1);
  const { token: login } = accounts[0]!;
  const [, channel] = await requester(platform.origin)(login, "POST", `/guilds/${guild_id}/channels`, {
    name: "V",
    type: 2,
  });
  const gateway = await connect(platform.origin, identify(login));
  await gateway.first("READY");
  gateway.send(4, { guild_id, channel_id: channel.id });
  const { token, endpoint, connection_id } = await gateway.first("VOICE_SERVER_UPDATE");
  const open = (query: string) => new WebSocket(`${endpoint}/rtc/v1?${query}`);
  const closeCode = async (socket: WebSocket) => (await once(socket, "close"))[0];

  // The third token keeps its length and changes only the end of the signature, so the comparison
  // of signatures refuses it, not the check of lengths.
  for (const forged of ["", "a.b.c", `${token.slice(0, -4)}AAAA`])
    expect(await closeCode(open(`access_token=${forged}`))).toBe(4004);
  // The token is valid here, so the refusal comes from decoding: four underscores are base64url
  // for three 0xff bytes, a number that never ends in protobuf.
  expect(await closeCode(open(`access_token=${token}&join_request=____`))).toBe(4002);

  const socket = open(`access_token=${token}`);
  const [first] = await once(socket, "message");
  expect(SignalResponse.fromBinary(first).message.case).toBe("join");
  socket.send(Buffer.from([0xff, 0xff, 0xff]));
  await closeCode(socket);

  // The gateway handles this on its own time, so the token is tried only once the voice state is
  // gone.
  gateway.send(4, { guild_id, channel_id: null, connection_id });
  await expect.poll(() => platform.voicesOf(accounts[0]!.user_id)).toEqual([]);
  expect(await closeCode(open(`access_token=${token}`))).toBe(4004);
});
