import { reaction } from "mobx";
import { StatusType } from "../api/constants";
import { Endpoints } from "../api/Endpoints";
import { HttpClient } from "../http/HttpClient";
import { whenEventsReceived } from "../http/whenEventsReceived";
import { checkAt } from "../util/checkAt";
import { ExponentialBackoff } from "../util/ExponentialBackoff";
import { Logger } from "../util/Logger";
import { getClockLead, isServerTimeKnown, serverNow } from "../util/serverClock";
import { UserSettingsStore } from "./UserSettingsStore";

/** The statuses a user can choose, in the order of the menu. */
export const SELECTABLE_STATUSES = [StatusType.ONLINE, StatusType.IDLE, StatusType.DND, StatusType.INVISIBLE] as const;

interface TimedStatus {
  status: StatusType;
  /** Null for no time limit. */
  durationMs: number | null;
  /** The status afterwards. */
  fallbackStatus?: StatusType;
}

const log = new Logger("StatusExpiryService");

/** Resets a status that was chosen for a limited time. Every client of the account does so when it expires. */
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

  /** Resolves with whether the status was saved. If the server refuses it, `UserSettingsStore` restores the old one. */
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
    if (time > serverNow()) this.timer = checkAt(time, () => this.schedule());
    else void this.handleExpiry();
  }

  /** Checks the expiry again: another device may have changed the status, or this device's clock may be wrong. */
  private async isReallyOver(): Promise<boolean> {
    await whenEventsReceived();
    if (!isServerTimeKnown()) await HttpClient.get(Endpoints.currentUser);
    const { hydrated, statusResetsAt } = UserSettingsStore;
    return hydrated && statusResetsAt !== null && Date.parse(statusResetsAt) <= serverNow();
  }

  private async handleExpiry() {
    // If the save is refused, the expired time is restored, which triggers `schedule` again. `retryAt` delays that.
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
