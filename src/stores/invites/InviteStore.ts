import { action } from "mobx";
import { Endpoints } from "@/core/api/Endpoints";
import { FetchedEntries } from "@/core/http/FetchedEntries";
import { FetchedListMap } from "@/core/http/FetchedList";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { Id } from "@/core/wire/common";
import type { Invite } from "@/core/wire/invites";
import { listOf } from "@/core/wire/normalize/fields";
import { normalizeInvite } from "@/core/wire/normalize/invites";

const request = loggedRequests("Invites");

async function requestInvite(code: string): Promise<Invite> {
  // A landing page asks before anything else has.
  if (!RuntimeConfigStore.apiEndpoint) await RuntimeConfigStore.waitForInit();
  return normalizeInvite(await request(`fetch invite with code ${code}`, HttpClient.get(Endpoints.invite(code))));
}

const listInvites = (url: string, signal: AbortSignal) =>
  HttpClient.get({ url, signal }).then(({ body }) => listOf(normalizeInvite)(body));

/** Invites by code, and the lists of channels and communities that somebody has opened. */
export const InviteStore = new (class InviteStore {
  readonly invites = new FetchedEntries(requestInvite);
  readonly channelInvites = new FetchedListMap<Invite>((id, { signal }) =>
    listInvites(Endpoints.channelInvites(id), signal),
  );
  readonly guildInvites = new FetchedListMap<Invite>((id, { signal }) =>
    listInvites(`${Endpoints.guild(id)}/invites`, signal),
  );

  handleInviteCreate(invite: Invite): void {
    const { code, channel, guild } = invite;
    this.invites.set(code, { status: "ready", data: invite });
    this.updateLists(channel?.id, guild?.id, (list) =>
      list.some((other) => other.code === code)
        ? list.map((other) => (other.code === code ? invite : other))
        : [...list, invite],
    );
  }

  @action handleInviteDelete({ code, channel_id, guild_id }: { code: string; channel_id?: Id; guild_id?: Id }): void {
    this.invites.set(code, { status: "missing" });
    this.updateLists(channel_id, guild_id, (list) => list.filter((invite) => invite.code !== code));
  }

  handleChannelDelete({ id, guild_id }: { id: Id; guild_id?: Id | null }): void {
    this.channelInvites.delete(id);
    this.updateLists(undefined, guild_id ?? "", (list) => list.filter(({ channel }) => channel?.id !== id));
  }

  reset(): void {
    for (const part of [this.invites, this.channelInvites, this.guildInvites]) part.reset();
  }

  private updateLists(channelId = "", guildId = "", change: (list: readonly Invite[]) => readonly Invite[]): void {
    this.channelInvites.peek(channelId)?.update(change);
    this.guildInvites.peek(guildId)?.update(change);
  }
})();
