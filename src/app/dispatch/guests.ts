import { normalizeEvent } from "@/core/wire/normalize/events";
import type { SessionGuests } from "@/gateway/guests";
import { sendUnsavedSettings } from "@/stores/notifications/guildSettingsActions";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { eventTable } from "./table";

export const sessionGuests: SessionGuests = {
  events: eventTable,
  normalizeEvent,
  async leaveAccount() {
    await Promise.all([sendUnsavedSettings(), ReadStateStore.sendAcks()]);
  },
};
