import { UserStore } from "@/stores/users/UserStore";

const DEFAULT = 2000;

/** How many characters the user may write in one message. */
export const getMaxMessageLength = (): number => UserStore.currentUser?.maxMessageLength ?? DEFAULT;
