import { preloadMessageActions } from "@/chat/messages/actions/lazyMessageActions";
import { afterStart } from "../afterStart";

afterStart(preloadMessageActions);
