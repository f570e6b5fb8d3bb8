import { observableRef, runInAction } from "mobx";
import { Endpoints } from "@/core/api/Endpoints";
import { FetchedList } from "@/core/http/FetchedList";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import type { BetaCode } from "@/core/wire/account";
import { count, listOf, nullable, shape, string, time } from "@/core/wire/normalize/fields";
import { normalizeUser } from "@/core/wire/normalize/users";
import { UserStore } from "@/stores/users/UserStore";

export const MAX_UNCLAIMED_BETA_CODES = 6;

const request = loggedRequests("BetaCodes");

const normalizeBetaCode = shape<BetaCode>({
  code: string,
  created_at: time,
  redeemed_at: nullable(time),
  redeemer: nullable(normalizeUser),
});
const normalizeAnswer = shape<{ beta_codes: BetaCode[]; allowance: number; next_reset_at: string | null }>({
  beta_codes: listOf(normalizeBetaCode),
  allowance: count,
  next_reset_at: nullable(time),
});

/** The user's beta codes and weekly allowance. Exists while the settings tab is open. */
export class BetaCodes {
  @observableRef accessor allowance = 0;
  @observableRef accessor nextResetAt: string | null = null;

  readonly list = new FetchedList<BetaCode>(async ({ signal }) => {
    const answer = normalizeAnswer(
      await request("fetch beta codes", HttpClient.get({ url: Endpoints.betaCodes, retries: 1, signal })),
    );
    runInAction(() => {
      this.allowance = answer.allowance;
      this.nextResetAt = answer.next_reset_at;
      UserStore.cacheUsers(answer.beta_codes.flatMap(({ redeemer }) => redeemer ?? []));
    });
    return answer.beta_codes.toSorted((one, other) => Date.parse(other.created_at) - Date.parse(one.created_at));
  });

  get unclaimed(): BetaCode[] {
    return this.list.items.filter(({ redeemer }) => !redeemer);
  }

  get canCreate(): boolean {
    return this.allowance > 0 && this.unclaimed.length < MAX_UNCLAIMED_BETA_CODES;
  }

  async create(): Promise<void> {
    const created = normalizeBetaCode(await request("create beta code", HttpClient.post(Endpoints.betaCodes)));
    runInAction(() => {
      this.list.update((items) => [created, ...items.filter(({ code }) => code !== created.code)]);
      this.allowance = Math.max(0, this.allowance - 1);
    });
    // Only the server knows when the user may create codes again.
    if (this.allowance === 0) await this.list.refresh();
  }

  async revoke(revoked: string): Promise<void> {
    await request("delete beta code", HttpClient.delete(`${Endpoints.betaCodes}/${encodeURIComponent(revoked)}`));
    // If another user has claimed the code meanwhile, it wasn't deleted.
    await this.list.refresh();
  }
}
