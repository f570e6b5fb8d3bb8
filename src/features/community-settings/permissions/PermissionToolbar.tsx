import { t } from "@lingui/core/macro";
import { ListIcon } from "@phosphor-icons/react/dist/csr/List";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { RowsIcon } from "@phosphor-icons/react/dist/csr/Rows";
import { SquaresFourIcon } from "@phosphor-icons/react/dist/csr/SquaresFour";
import { observer } from "mobx-react-lite";
import { Button } from "@/uikit/buttons/Button";
import { TextField } from "@/uikit/inputs/TextField";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { PermissionLayoutStore } from "./PermissionLayoutStore";
import styles from "./PermissionList.module.css";

interface PermissionToolbarProps {
  search: string;
  onSearchChange: (search: string) => void;
}

export const PermissionToolbar = observer(function PermissionToolbar({
  search,
  onSearchChange,
}: PermissionToolbarProps) {
  const { isComfy, isGrid } = PermissionLayoutStore;
  return (
    <div className={styles.toolbar}>
      <div className={styles.search}>
        <TextField
          aria-label={t`Search Permissions...`}
          placeholder={t`Search Permissions...`}
          leftIcon={<MagnifyingGlassIcon size={18} />}
          value={search}
          onChange={(event) => onSearchChange(event.target.value)}
        />
      </div>
      <Tooltip text={isComfy ? t`Dense layout` : t`Comfy layout`}>
        <Button
          square
          variant="secondary"
          aria-label={isComfy ? t`Switch to dense layout` : t`Switch to comfy layout`}
          icon={isComfy ? <RowsIcon size={20} /> : <ListIcon size={20} />}
          onClick={() => PermissionLayoutStore.toggleLayoutMode()}
        />
      </Tooltip>
      <Tooltip text={isGrid ? t`Single column` : t`Two columns`}>
        <Button
          square
          variant="secondary"
          aria-label={isGrid ? t`Switch to single column` : t`Switch to two columns`}
          icon={isGrid ? <SquaresFourIcon size={20} weight="fill" /> : <SquaresFourIcon size={20} />}
          onClick={() => PermissionLayoutStore.toggleGridMode()}
        />
      </Tooltip>
    </div>
  );
});
