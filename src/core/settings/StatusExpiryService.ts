import { reaction } from "mobx";
import { StatusType } from "../api/constants";
import { Endpoints } from "../api/Endpoints";
import { HttpClient } from "../http/HttpClient";
import { whenCurrent } from "../http/whenCurrent";
import { ExponentialBackoff } from "../util/ExponentialBackoff";
import { Logger } from "../util/Logger";
import { runAt } from "../util/runAt";
import { getClockLead, isServerTimeKnown, serverNow } from "../util/serverClock";
import { UserSettingsStore } from "./UserSettingsStore";

/** What people can choose, in the order in which it is offered. */
export const SELECTABLE_STATUSES = [StatusType.ONLINE, StatusType.IDLE, StatusType.DND, StatusType.INVISIBLE] as const;

interface TimedStatus {
  status: StatusType;
  /** Null for as long as the user likes. */
  durationMs: number | null;
  /** What follows. */
  fallbackStatus?: StatusType;
}

const log = new Logger("StatusExpiryService");

/** Ends a status that was chosen for a while. Every client of the account does so when the time has come. */
export const StatusExpiryService = new (class StatusExpiryService {
  private timer: ReturnType<typeof setTimeout> | undefined;
  private readonly pauses = new ExponentialBackoff({ minDelay: 5_000, maxDelay: 600_000 });
  private retryAt = 0;

  constructor() {
    reaction(
      () => [UserSettingsStore.hydrated, UserSettingsStore.statusResetsAt, getClockLead()],
      () => this.schedule(),
      { fireImmediately: true },
    );
  }

  /** Resolves with whether it was saved. A refused change is taken back by the settings themselves. */
  async setActiveStatusExpiry({
    status,
    durationMs,
    fallbackStatus = StatusType.ONLINE,
  }: TimedStatus): Promise<boolean> {
    const isTimed = durationMs !== null;
    try {
      await UserSettingsStore.saveSettings({
        status,
        statusResetsAt: isTimed ? new Date(serverNow() + durationMs).toISOString() : null,
        statusResetsTo: isTimed ? fallbackStatus : null,
      });
      return true;
    } catch (error) {
      log.error(isTimed ? "Failed to update status with expiry:" : "Failed to update status:", error);
      return false;
    }
  }

  private schedule() {
    clearTimeout(this.timer);
    const { hydrated, statusResetsAt } = UserSettingsStore;
    if (!hydrated || !statusResetsAt) return;
    const time = Math.max(Date.parse(statusResetsAt), this.retryAt);
    if (time > serverNow()) this.timer = runAt(time, () => this.schedule());
    else void this.handleExpiry();
  }

  /** Another device may have chosen a new status while this one was asleep or cut off, or its clock may be wrong. */
  private async isReallyOver(): Promise<boolean> {
    await whenCurrent();
    if (!isServerTimeKnown()) await HttpClient.get(Endpoints.currentUser);
    const { hydrated, statusResetsAt } = UserSettingsStore;
    return hydrated && statusResetsAt !== null && Date.parse(statusResetsAt) <= serverNow();
  }

  private async handleExpiry() {
    // A refused save brings the time that is over back, and with it the next attempt.
    this.retryAt = serverNow() + this.pauses.next();
    try {
      if (await this.isReallyOver()) {
        const { statusResetsTo } = UserSettingsStore;
        await UserSettingsStore.saveSettings({
          status: SELECTABLE_STATUSES.find((status) => status === statusResetsTo) ?? StatusType.ONLINE,
          statusResetsAt: null,
          statusResetsTo: null,
        });
      }
      this.pauses.reset();
      this.retryAt = 0;
      this.schedule();
    } catch (error) {
      log.error("Failed to revert status after expiry:", error);
    }
  }
})();
