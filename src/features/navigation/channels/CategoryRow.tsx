import { t } from "@lingui/core/macro";
import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { NavRow } from "@/uikit/layout/NavRow";
import type { OpeningEvent } from "@/uikit/menus/openContextMenu";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./CategoryRow.module.css";

interface CategoryRowProps {
  category: { id: string; name?: string };
  isCollapsed: boolean;
  onToggle: () => void;
  onMenu: (event: OpeningEvent) => unknown;
  actions: ReactNode;
  badge?: ReactNode;
}

/** The heading of a category. A click collapses or expands it. */
export const CategoryRow = observer(function CategoryRow(props: CategoryRowProps) {
  const { id, name = "" } = props.category;
  return (
    <NavRow isBare className={styles.row} dragHandle={{ id, name }} onMenu={props.onMenu} actions={props.actions}>
      <button
        type="button"
        className={styles.category}
        aria-label={t`${{ name }} category`}
        aria-expanded={!props.isCollapsed}
        onClick={props.onToggle}
      >
        <CaretDownIcon size={12} weight="bold" className={styles.caret} aria-hidden="true" />
        <Tooltip text={() => name} onlyWhenCut>
          <span dir="auto" className={styles.name}>
            {name}
          </span>
        </Tooltip>
        {props.badge}
      </button>
    </NavRow>
  );
});
