import { when } from "mobx";
import { expect, onTestFinished, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { SessionManager } from "@/gateway/SessionManager";
import { stubMemberSearchWorker } from "@/workers/testing";
import { GuildMemberStore } from "./GuildMemberStore";
import { MemberSearchStore } from "./MemberSearchStore";

function openSearch() {
  const answers: string[][] = [];
  const context = MemberSearchStore.getSearchContext((users) => answers.push(users.map(({ id }) => id)));
  return { context, answers, found: () => answers.at(-1) };
}

test("the worker gets no updates while no search is open, and catches up with the next one", async () => {
  const requests = stubMemberSearchWorker();
  const { guildId, others, me } = await signIn();
  const ben = others[0]!;
  await GuildMemberStore.ensureMembersLoaded(guildId, [ben.id]);
  expect(requests).toEqual([]);

  openSearch().context.destroy();
  requests.length = 0;
  await me.request("PATCH", `/guilds/${guildId}/members/${ben.id}`, { nick: "Skipper" });
  await when(() => GuildMemberStore.getMember(guildId, ben.id)?.nick === "Skipper");
  await new Promise((resolve) => setTimeout(resolve, 10));
  expect(requests).toEqual([]);

  const { context, found } = openSearch();
  context.setQuery("skip");
  await expect.poll(found).toEqual([ben.id]);
});

test("an open search is updated when members come and go, also by a new session", async () => {
  stubMemberSearchWorker();
  const { platform, guildId, others, me } = await signIn();
  const ben = others[0]!;
  const { context, found } = openSearch();
  context.setQuery("ben_", { filters: { guild: guildId } });
  await expect.poll(found).toEqual([]);

  const asked = vi.spyOn(ConnectionStore.socket!, "requestGuildMembers");
  onTestFinished(() => asked.mockRestore());
  await Promise.all(["Ben", "ben "].map((query) => MemberSearchStore.fetchMembersInBackground(query, [guildId])));
  expect(asked).toHaveBeenCalledOnce();
  await expect.poll(found).toEqual([ben.id]);

  // A new session drops the members of guilds that aren't open.
  platform.sendFrame(me.id, { op: 9, d: false });
  await expect.poll(found).toEqual([]);
  await MemberSearchStore.fetchMembersInBackground("ben", [guildId]);
  await expect.poll(found).toEqual([ben.id]);
  await ben.request("DELETE", `/users/@me/guilds/${guildId}`);
  await expect.poll(found).toEqual([]);
});

test("while the worker is busy, only the last query is kept, and a cleared search gets no answer", async () => {
  const requests = stubMemberSearchWorker();
  const { me } = await signIn();
  const [cleared, typed] = [openSearch(), openSearch()];
  cleared.context.setQuery("ada");
  cleared.context.clearQuery();
  for (const query of ["x", "xa", "ada_"]) typed.context.setQuery(query);
  await expect.poll(() => typed.answers).toEqual([[], [me.id]]);
  expect(requests.filter(({ type }) => type === "QUERY_SET")).toHaveLength(3);
  expect(cleared.answers).toEqual([]);
});

test("after an account switch, the search doesn't find users of the former account", async () => {
  stubMemberSearchWorker();
  const { platform, me } = await signIn();
  openSearch();
  const stranger = platform.world().accounts[0]!;
  await SessionManager.login(stranger.token, stranger.user_id);
  const { context, found } = openSearch();
  context.setQuery(me.id);
  await expect.poll(found).toEqual([]);
});

test("an open search works again after its worker has failed, and doesn't ask for a fully loaded guild", async () => {
  stubMemberSearchWorker();
  const { guildId, others } = await signIn(2);
  await GuildMemberStore.ensureMembersLoaded(guildId, [others[0]!.id]);
  const asked = vi.spyOn(ConnectionStore.socket!, "requestGuildMembers");
  await MemberSearchStore.fetchMembersInBackground("ben", [guildId]);
  expect(asked).not.toHaveBeenCalled();

  const failing = vi.spyOn(Worker.prototype, "postMessage").mockImplementation(() => {});
  const { context, found } = openSearch();
  context.setQuery("be");
  (failing.mock.contexts[0] as Worker).onerror?.({} as ErrorEvent);
  failing.mockRestore();
  context.setQuery("ben_");
  await expect.poll(found).toEqual([others[0]!.id]);
});
