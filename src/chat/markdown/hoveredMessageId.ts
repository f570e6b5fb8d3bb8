import { observable } from "mobx";
import type { Id } from "@/core/wire/common";

/** The message under the pointer: its emoji move even when animation is off. */
export const hoveredMessageId = observable.box<Id | undefined>();
