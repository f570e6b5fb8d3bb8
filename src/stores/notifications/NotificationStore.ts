import { observable } from "mobx";
import { persistStore } from "@/core/storage/persistStore";

export const TTSNotificationMode = { FOR_ALL_CHANNELS: 0, FOR_CURRENT_CHANNEL: 1, NEVER: 2 } as const;
export type TTSNotificationMode = (typeof TTSNotificationMode)[keyof typeof TTSNotificationMode];

/** How this device announces messages. */
export const NotificationStore = new (class NotificationStore {
  @observable accessor ttsNotificationMode: TTSNotificationMode = TTSNotificationMode.NEVER;

  constructor() {
    void persistStore(this, "NotificationStore", ["ttsNotificationMode"]);
  }
})();
