import { computed, observable, runInAction } from "mobx";
import { observer } from "mobx-react-lite";
import { type KeyboardEvent, type ReactNode, useCallback, useId, useMemo, useRef, useState } from "react";
import { flushSync } from "react-dom";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openPremiumModal } from "@/open/premium";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { isComposing } from "@/uikit/keybinds/isComposing";
import { VirtualList, type VirtualListHandle } from "@/uikit/layout/VirtualList";
import { classes } from "@/uikit/styles/classes";
import { PickerSearchInput } from "../picker/PickerSearchInput";
import { CategoryBar } from "./CategoryBar";
import styles from "./ExpressionGrid.module.css";
import { GridCellRow } from "./GridCellRow";
import type { GridKind } from "./GridKind";
import { buildGridRows, type GridDirection, type GridPosition, type GridSection, moveSelection } from "./gridRows";
import { SectionHeader } from "./SectionHeader";

const SECTION_GAP = 12;

function getDirection(key: string): GridDirection | undefined {
  const [left, right] = document.dir === "rtl" ? (["next", "previous"] as const) : (["previous", "next"] as const);
  return ({ ArrowUp: "up", ArrowDown: "down", ArrowLeft: left, ArrowRight: right } as const)[key];
}

interface ExpressionGridProps<Item> {
  kind: GridKind<Item>;
  channel: ChannelRecord | null;
  /** All sections. During a search, the category bar still lists them. */
  sections: readonly GridSection<Item>[];
  /** Search results, which are shown instead of the sections. */
  results: readonly Item[] | null;
  searchTerm: string;
  onSearch: (text: string) => void;
  /** Called when Enter or an arrow key needs the search results at once. For pickers that draw them with a delay. */
  onAwaitResults?: () => void;
  onSelect: (item: Item, keepOpen: boolean) => void;
  banner: ReactNode;
  noResults: ReactNode;
  besideSearch?: ReactNode;
}

/**
 * The grid of a picker, with search field, category bar and inspector. The arrow keys also work in the search field.
 */
export const ExpressionGrid = observer(function ExpressionGrid<Item>(props: ExpressionGridProps<Item>) {
  const { kind, channel, sections, results, searchTerm, onSearch, onAwaitResults, onSelect } = props;
  const id = useId();
  const list = useRef<VirtualListHandle>(null);
  const isPhone = MobileLayoutStore.enabled;
  const headerHeight = isPhone ? 40 : 32;
  const columns = isPhone ? kind.columns.phone : kind.columns.desktop;
  const rows = useMemo(() => {
    const shown = results ? [{ key: "results", items: results }] : sections;
    return computed(() => buildGridRows(shown, columns, (key) => kind.usage.isCategoryCollapsed(key)));
  }, [kind, sections, results, columns]).get();
  const rowHeight = useCallback(
    (index: number) =>
      rows[index]!.items.length === 0
        ? headerHeight
        : kind.rowHeight + (rows[index + 1]?.items.length === 0 ? SECTION_GAP : 0),
    [rows, kind, headerHeight],
  );

  const [chosen, setChosen] = useState<GridPosition | null>(null);
  // Only the category bar observes the first visible row: drawing the whole grid again would slow down scrolling.
  const [firstVisible] = useState(() => observable.box(0));
  const currentKey = useMemo(() => computed(() => rows[firstVisible.get()]?.section.key), [rows, firstVisible]);
  const isChosen = chosen !== null && rows[chosen.row]?.items[chosen.column] !== undefined;
  const selection = isChosen ? chosen : { row: rows.findIndex(({ items }) => items.length > 0), column: 0 };
  const selected = isPhone ? undefined : rows[selection.row]?.items[selection.column];
  const texts = kind.getTexts();

  // Stable, so that a row is drawn again only when its own cells change.
  const pick = useCallback(
    (item: Item, { shiftKey, altKey }: { shiftKey: boolean; altKey: boolean }) => {
      const { canUse, isLockedByPremium } = kind.getUsability(item, channel);
      if (isLockedByPremium) openPremiumModal();
      if (!canUse) return;
      if (altKey) return kind.usage.toggleFavorite(item);
      kind.usage.track(item);
      onSelect(item, shiftKey);
    },
    [kind, channel, onSelect],
  );

  function search(text: string) {
    setChosen(null);
    list.current?.scrollToTop();
    onSearch(text);
  }

  /** Draws the results in the capture phase, so that `handleKeyDown` already works with them. */
  function handleKeyDownCapture({ key }: KeyboardEvent) {
    if (onAwaitResults && (key === "Enter" || getDirection(key))) flushSync(onAwaitResults);
  }

  function handleKeyDown(event: KeyboardEvent) {
    if (selected === undefined || event.defaultPrevented || isComposing(event.nativeEvent)) return;
    const direction = getDirection(event.key);
    if (direction) {
      const next = moveSelection(rows, selection, direction);
      setChosen(next);
      list.current?.scrollToRow(next.row);
    } else if (event.key === "Enter" && event.target instanceof HTMLInputElement) {
      if (kind.getUsability(selected, channel).canUse) pick(selected, event);
    } else return;
    event.preventDefault();
    event.stopPropagation();
  }

  function jumpTo(key: string) {
    // During a search the section's row exists only once the search is cleared.
    if (results) {
      flushSync(() => {
        search("");
        onAwaitResults?.();
      });
    }
    const index = buildGridRows(sections, columns, (other) => kind.usage.isCategoryCollapsed(other)).findIndex(
      ({ section }) => section.key === key,
    );
    setChosen({ row: index + 1, column: 0 });
    list.current?.scrollToRow(index, "start");
  }

  const renderHeader = ({ section }: (typeof rows)[number]) => (
    <SectionHeader
      section={section}
      isCollapsed={kind.usage.isCategoryCollapsed(section.key)}
      onToggle={() => {
        kind.usage.toggleCategory(section.key);
        list.current?.scrollToRow(rows.findIndex((row) => row.section === section));
      }}
    />
  );

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: handles the arrow keys of the controls inside
    <div
      className={classes(styles.picker, isPhone && styles.phone)}
      onKeyDownCapture={handleKeyDownCapture}
      onKeyDown={handleKeyDown}
    >
      <PickerSearchInput
        role="combobox"
        aria-haspopup="grid"
        aria-label={texts.placeholder}
        aria-expanded={rows.length > 0}
        aria-controls={id}
        aria-activedescendant={selected && isChosen ? `${id}-${selection.row}-${selection.column}` : undefined}
        placeholder={selected && isChosen ? kind.getLabel(selected) : texts.placeholder}
        value={searchTerm}
        onChange={search}
      >
        {props.besideSearch}
      </PickerSearchInput>
      <div className={styles.body}>
        <CategoryBar sections={sections} currentKey={currentKey} onJump={jumpTo} />
        <div className={styles.main}>
          {rows.length === 0 ? (
            props.noResults
          ) : (
            <VirtualList
              ref={list}
              tabIndex={-1}
              className={styles.list}
              count={rows.length}
              rowHeight={rowHeight}
              header={props.banner}
              listProps={{ id, role: "grid", "aria-label": texts.list }}
              onRangeChange={(first) => runInAction(() => firstVisible.set(first))}
              renderSticky={results ? undefined : (index) => renderHeader(rows[index]!)}
              renderRow={(index) =>
                rows[index]!.items.length === 0 ? (
                  renderHeader(rows[index]!)
                ) : (
                  <GridCellRow
                    id={`${id}-${index}`}
                    kind={kind}
                    channel={channel}
                    items={rows[index]!.items}
                    columns={columns}
                    selectedColumn={selected && selection.row === index ? selection.column : -1}
                    row={index}
                    onHover={setChosen}
                    onPick={pick}
                  />
                )
              }
            />
          )}
          {selected && (
            <div className={styles.inspector}>
              <span className={styles.preview}>{kind.renderImage(selected)}</span>
              {/* Announced while the user types: Enter picks it. */}
              <span className={styles.names} aria-live={isChosen ? undefined : "polite"}>
                <bdi>{kind.getLabel(selected)}</bdi>
                <small>{kind.getUsability(selected, channel).lockReason}</small>
              </span>
            </div>
          )}
        </div>
      </div>
    </div>
  );
});
