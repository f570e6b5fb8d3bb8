import { observable } from "mobx";
import type { Id } from "../wire/common";

/**
 * Who is signed in in this window. `SessionManager` sets it as soon as it is known, and everybody else reads it; the
 * stores and views as `UserStore.currentUserId`.
 */
export const currentUserId = observable.box<Id | null>(null);
