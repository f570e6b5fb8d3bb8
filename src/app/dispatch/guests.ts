import type { SessionGuests } from "@/gateway/guests";
import { sendUnsavedSettings } from "@/stores/notifications/guildSettingsActions";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { eventTable } from "./table";

export const sessionGuests: SessionGuests = {
  events: eventTable,
  async leaveAccount() {
    await Promise.all([sendUnsavedSettings(), ReadStateStore.sendAcks()]);
  },
};
