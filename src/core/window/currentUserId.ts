import { observable } from "mobx";
import type { Id } from "../wire/common";

/**
 * The id of the user signed in in this window. Only `SessionManager` sets it. Stores and views read it as
 * `UserStore.currentUserId`.
 */
export const currentUserId = observable.box<Id | null>(null);
