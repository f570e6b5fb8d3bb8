// biome-ignore-all lint/a11y/useSemanticElements: the rows of a virtual list are no table
// biome-ignore-all lint/a11y/useFocusableInteractive: the focus stays in the search field
import { HashIcon } from "@phosphor-icons/react/dist/csr/Hash";
import { StarIcon } from "@phosphor-icons/react/dist/csr/Star";
import { observer } from "mobx-react-lite";
import type { MouseEvent } from "react";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { type OpeningEvent, openContextMenu, retainEvent } from "@/uikit/menus/openContextMenu";
import { useMenuTrigger } from "@/uikit/menus/useMenuTrigger";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import styles from "./ExpressionGrid.module.css";
import type { GridKind } from "./GridKind";
import type { GridPosition } from "./gridRows";

interface GridCellRowProps<Item> {
  id: string;
  kind: GridKind<Item>;
  channel: ChannelRecord | null;
  items: readonly Item[];
  columns: number;
  selectedColumn: number;
  row: number;
  onHover: (position: GridPosition) => void;
  onPick: (item: Item, event: MouseEvent) => void;
}

function openCellMenu<Item>(event: OpeningEvent, kind: GridKind<Item>, item: Item) {
  const texts = kind.getTexts();
  const isFavorite = kind.usage.isFavorite(item);
  const id = kind.getId(item);
  openContextMenu(event, () => (
    <MenuGroup>
      <MenuItem
        icon={<StarIcon size={18} weight={isFavorite ? "fill" : "regular"} />}
        onClick={() => kind.usage.toggleFavorite(item)}
      >
        {isFavorite ? texts.unfavorite : texts.favorite}
      </MenuItem>
      {id && (
        <MenuItem icon={<HashIcon size={18} />} onClick={() => void copyToClipboard(id)}>
          {texts.copyId}
        </MenuItem>
      )}
    </MenuGroup>
  ));
}

export const GridCellRow = observer(function GridCellRow<Item>(props: GridCellRowProps<Item>) {
  const { id, kind, channel, items, columns, selectedColumn, row, onHover, onPick } = props;
  // Each row has its own menu trigger: a press redraws the component with the trigger, which is slow for a whole grid.
  const { isPressed: _, ...menuTrigger } = useMenuTrigger((event) => {
    const cell = (event.target as Element).closest('[role="gridcell"]');
    const item = items[Number(cell?.getAttribute("aria-colindex")) - 1];
    if (item) openCellMenu(retainEvent(event, cell), kind, item);
  });
  return (
    <div
      {...menuTrigger}
      role="row"
      className={styles.cells}
      style={{ gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))`, height: kind.rowHeight }}
    >
      {items.map((item, column) => {
        const usability = kind.getUsability(item, channel);
        return (
          <button
            // biome-ignore lint/suspicious/noArrayIndexKey: cells are recycled while the list scrolls
            key={column}
            id={`${id}-${column}`}
            type="button"
            role="gridcell"
            tabIndex={-1}
            aria-label={kind.getLabel(item)}
            aria-description={usability.lockReason}
            aria-colindex={column + 1}
            aria-selected={column === selectedColumn}
            aria-disabled={!usability.canUse}
            className={styles.cell}
            // `onMouseMove`, not `onMouseEnter`: rows that the keyboard scrolls under a resting pointer must not take
            // the selection.
            onMouseMove={column === selectedColumn ? undefined : () => onHover({ row, column })}
            onMouseDown={(event) => event.preventDefault()}
            onClick={(event) => onPick(item, event)}
          >
            {kind.renderImage(item)}
            {kind.renderBadges?.(item, usability)}
          </button>
        );
      })}
    </div>
  );
});
