import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItemRadio } from "@/uikit/menus/MenuItemRadio";
import type { OpeningEvent } from "@/uikit/menus/openContextMenu";
import { openContextMenuBelow } from "@/uikit/menus/openContextMenu";
import type { SearchOption } from "./searchOptions";

/** Opens a menu of search scopes or sort modes below the button. On phones, opens a sheet with descriptions. */
export function openOptionMenu<Value extends string>(
  event: OpeningEvent,
  choice: { title: string; options: SearchOption<Value>[]; selected: Value; onSelect: (value: Value) => void },
): void {
  const items = choice.options.map(({ value, label, description, icon: Glyph }) => (
    <MenuItemRadio
      key={value}
      icon={<Glyph size={16} weight="bold" />}
      hint={MobileLayoutStore.enabled && description}
      selected={value === choice.selected}
      closeOnSelect
      onSelect={() => value !== choice.selected && choice.onSelect(value)}
    >
      {label}
    </MenuItemRadio>
  ));
  openContextMenuBelow(event, () => <MenuGroup>{items}</MenuGroup>, { title: choice.title });
}
