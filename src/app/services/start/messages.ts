import { preloadSuggestions } from "@/chat/composer/editor/EditorField";
import { preloadMessageActions } from "@/chat/messages/actions/lazyMessageActions";
import { preloadMessageAlerts } from "@/stores/messages/showMessageAlert";
import { afterStart } from "../afterStart";

afterStart(preloadMessageActions);
afterStart(preloadMessageAlerts);
afterStart(preloadSuggestions);
afterStart(() => import("@/stores/drafts/createPreview"));
afterStart(() => import("@/stores/messages/history/revisePage"));
// Or the first mention of many would wait for it, and a message after it could overtake.
afterStart(() => import("@/chat/composer/sending/massMention"));
