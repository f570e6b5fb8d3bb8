import { preloadMessageActions } from "@/chat/messages/actions/lazyMessageActions";
import { loadMessageAlerts } from "@/stores/messages/messageAlerts";
import { afterStart } from "../afterStart";

afterStart(preloadMessageActions);
afterStart(loadMessageAlerts);
