import { action, observable } from "mobx";
import type { Router } from "./Router";

/** The community, channel and message of the current address, for the stores that follow it. */
export const RouterSync = new (class RouterSync {
  /** A community's id, "@me" or "@favorites". */
  @observable accessor guildId: string | null = null;
  @observable accessor channelId: string | null = null;
  @observable accessor messageId: string | null = null;

  #stopFollowing: (() => void) | undefined;

  initialize(router: Router): void {
    this.#stopFollowing?.();
    this.update(router);
    this.#stopFollowing = router.subscribe(() => this.update(router));
  }

  @action private update(router: Router): void {
    const params = router.getState().matches.at(-1)?.params;
    this.guildId = params?.guildId ?? null;
    this.channelId = params?.channelId ?? null;
    this.messageId = params?.messageId ?? null;
  }
})();
