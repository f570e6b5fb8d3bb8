import type { RefObject } from "react";
import type { Id } from "@/core/wire/common";
import { ListDrag } from "@/uikit/drag/ListDrag";
import { getChannelDragRules } from "./channelDragRules";

export function ChannelDrag({ list, guildId }: { list: RefObject<HTMLElement | null>; guildId: Id }) {
  return <ListDrag list={list} rules={getChannelDragRules(guildId)} />;
}
