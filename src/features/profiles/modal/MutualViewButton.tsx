import { t } from "@lingui/core/macro";
import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { observer } from "mobx-react-lite";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItemRadio } from "@/uikit/menus/MenuItemRadio";
import { openContextMenuBelow } from "@/uikit/menus/openContextMenu";
import type { MutualChoice, MutualView } from "./mutuals";
import styles from "./UserProfileModal.module.css";

interface MutualViewButtonProps {
  choices: readonly MutualChoice[];
  selected: MutualView;
  onOpen: () => void;
  onSelect: (view: MutualView) => void;
}

/** The button beside the mutual tab. Its menu chooses between friends, communities and groups. */
export const MutualViewButton = observer(function MutualViewButton({
  choices,
  selected,
  onOpen,
  onSelect,
}: MutualViewButtonProps) {
  return (
    <button
      type="button"
      aria-label={t`Select mutual view`}
      aria-haspopup="menu"
      className={styles.viewButton}
      onClick={(event) => {
        onOpen();
        openContextMenuBelow(event, () => (
          <MenuGroup>
            {choices.map(({ key, label }) => (
              <MenuItemRadio key={key} selected={key === selected} closeOnSelect onSelect={() => onSelect(key)}>
                {label}
              </MenuItemRadio>
            ))}
          </MenuGroup>
        ));
      }}
    >
      <CaretDownIcon size={14} weight="bold" />
    </button>
  );
});
