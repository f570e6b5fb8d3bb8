/*
 * Offers two buttons, one with text and one with just an icon, that both pass their click event to
 * the handler of the parent, which opens the menu.
 */
import { t } from "@lingui/core/macro";
import { DotsThreeIcon } from "@phosphor-icons/react/dist/csr/DotsThree";
import { observer } from "mobx-react-lite";
import type { MouseEvent } from "react";
import { Button } from "@/uikit/buttons/Button";
import styles from "./Gallery.module.css";

export const MenuButtons = observer(function MenuButtons({
  openContextMenu,
}: {
  openContextMenu: (event: MouseEvent) => void;
}) {
  // The second button has no text, so its aria-label is what names it.
  return (
    <div className={styles.row}>
      <Button leftIcon={<DotsThreeIcon size={16} weight="bold" />} onClick={openContextMenu}>
        {t`Open Menu`}
      </Button>
      <Button
        square
        icon={<DotsThreeIcon size={20} weight="bold" />}
        aria-label={t`Open Menu (icon)`}
        onClick={openContextMenu}
      />
    </div>
  );
});
