import type { RefObject } from "react";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { SortedGuildStore } from "@/stores/guilds/SortedGuildStore";
import type { DragRules } from "@/uikit/drag/DragRules";
import { ListDrag } from "@/uikit/drag/ListDrag";

const rules: DragRules = {
  canDrag: () => SortedGuildStore.guilds.length > 1,
  plan(guildId, mark) {
    const ids = SortedGuildStore.guilds.map(({ id }) => id);
    const others = ids.filter((id) => id !== guildId);
    const index = others.indexOf(mark.id) + Number(mark.side === "after");
    if (mark.id === guildId || !ids.includes(guildId) || index === ids.indexOf(guildId)) return { mark };
    const apply = () => UserSettingsStore.saveSettings({ guildPositions: others.toSpliced(index, 0, guildId) });
    return { mark, move: { key: String(index), apply } };
  },
};

export function RailDrag({ list }: { list: RefObject<HTMLElement | null> }) {
  return <ListDrag list={list} rules={rules} />;
}
