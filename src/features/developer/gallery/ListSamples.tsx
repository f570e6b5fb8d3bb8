/*
 * Shows a list that can be sorted, a scrolling box and the rows used in settings. The order of the
 * list is local state of the component, so it starts anew with each mount. A finished drag reports
 * the dragged and the target row by id, and the handler turns both into positions and stores a
 * reordered copy, from which the rows are rendered again.
 */
import { arrayMove, SortableContext, useSortable, verticalListSortingStrategy } from "@dnd-kit/sortable";
import { t } from "@lingui/core/macro";
import { DotsSixVerticalIcon } from "@phosphor-icons/react/dist/csr/DotsSixVertical";
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { DragDropProvider } from "@/uikit/layout/DragDropProvider";
import { Scroller } from "@/uikit/layout/Scroller";
import { MobileSettingsRow } from "@/uikit/settings/MobileSettingsRow";
import { SettingsSidebarItem } from "@/uikit/settings/SettingsSidebarItem";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "./Gallery.module.css";
import { LONG_TEXT, toastHandler } from "./samples";

export const ListSamples = observer(function ListSamples() {
  // Each name is at once the text of a row, its React key and its id for sorting, so the names
  // must differ from each other.
  const [names, setNames] = useState(["welcome", "photos", "off-topic"]);
  // Dragging "welcome" onto "off-topic" moves index 0 to index 2 and gives photos, off-topic,
  // welcome. Without a target, over is null and the order stays. The ids go through String because
  // dnd-kit also allows numbers, while names holds strings.
  return (
    <SettingsTabSubsection
      title={t`Lists`}
      description={t`One to sort, by pointer or with Space and the arrows; one to scroll; the rows of settings.`}
    >
      <div className={styles.columns}>
        <DragDropProvider
          onDragEnd={({ active, over }) =>
            over && setNames(arrayMove(names, names.indexOf(String(active.id)), names.indexOf(String(over.id))))
          }
        >
          <SortableContext items={names} strategy={verticalListSortingStrategy}>
            <ul aria-label={t`Sortable list`}>
              {names.map((name) => (
                <SortableRow key={name} name={name} />
              ))}
            </ul>
          </SortableContext>
        </DragDropProvider>
        <Scroller className={styles.scrolled} fade={false} tabIndex={0}>
          {`${LONG_TEXT}. `.repeat(4)}
        </Scroller>
        <div>
          <SettingsSidebarItem icon={GearIcon} label={t`Row of the sidebar`} onClick={toastHandler(t`Row clicked!`)} />
          <SettingsSidebarItem
            icon={TrashIcon}
            label={t`Dangerous row`}
            danger
            onClick={toastHandler(t`Row clicked!`)}
          />
        </div>
        <div>
          <MobileSettingsRow icon={GearIcon} label={t`Row of phones`} onClick={toastHandler(t`Row clicked!`)} />
          <MobileSettingsRow
            icon={TrashIcon}
            label={t`Dangerous row of phones`}
            danger
            onClick={toastHandler(t`Row clicked!`)}
          />
        </div>
      </div>
    </SettingsTabSubsection>
  );
});

function SortableRow({ name }: { name: string }) {
  const { attributes, listeners, setNodeRef, transform, transition } = useSortable({ id: name });
  // The item carries the ref and moves as a whole, while the button inside takes the listeners and
  // the keyboard focus. Just the vertical part of the transform is applied, so a row keeps to its
  // column however far the pointer strays sideways.
  return (
    <li ref={setNodeRef} style={{ transform: transform ? `translateY(${transform.y}px)` : undefined, transition }}>
      <button type="button" {...attributes} {...listeners} className={styles.sortable}>
        <DotsSixVerticalIcon size={18} weight="bold" />
        {name}
      </button>
    </li>
  );
}
