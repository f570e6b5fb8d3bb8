// The root of the signed-in chunk: whatever this imports statically is loaded before the first message shows.
import "@/core/settings/AccessibilityOverrideStore";
import "@/core/settings/StatusExpiryService";
import "./services/start/window";
import "./services/start/shell";
import "./services/start/account";

export { NothingOpen } from "@/features/navigation/NothingOpen";
export { sessionHooks } from "./dispatch/sessionHooks";
export { AppLayout } from "./layouts/AppLayout";
export { AppOverlays } from "./layouts/AppOverlays";
export { ChannelLayout } from "./layouts/ChannelLayout";
export { DMLayout } from "./layouts/DMLayout";
export { GuildLayout } from "./layouts/GuildLayout";
export { GuildsLayout } from "./layouts/GuildsLayout";
