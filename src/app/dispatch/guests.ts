import type { SessionGuests } from "@/gateway/guests";
import { eventTable } from "./table";

export const sessionGuests: SessionGuests = { events: eventTable };
