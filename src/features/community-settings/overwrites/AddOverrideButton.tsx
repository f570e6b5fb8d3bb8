import { t } from "@lingui/core/macro";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { observer } from "mobx-react-lite";
import type { Overwrite } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { Button } from "@/uikit/buttons/Button";
import { popout } from "@/uikit/popouts/opener";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import type { OverwriteDrafts } from "./OverwriteDrafts";
import { getOverwritesLockReason } from "./overwriteLocks";

const openAddOverride = popout(() => import("./AddOverridePopout"), { position: "bottom-start" });

interface AddOverrideButtonProps {
  drafts: OverwriteDrafts;
  guild: GuildRecord;
  onAdded: (id: Id) => void;
}

export const AddOverrideButton = observer(function AddOverrideButton({
  drafts,
  guild,
  onAdded,
}: AddOverrideButtonProps) {
  const lockReason = drafts.channel && getOverwritesLockReason(drafts.channel);
  function onSelect({ id, type }: Pick<Overwrite, "id" | "type">) {
    drafts.add(id, type);
    onAdded(id);
  }
  return (
    <Tooltip text={lockReason ?? ""}>
      <div>
        <Button
          small
          fitContainer
          aria-haspopup="dialog"
          leftIcon={<PlusIcon size={16} weight="bold" />}
          disabled={Boolean(lockReason)}
          onClick={({ currentTarget }) => {
            const takenIds = new Set(drafts.list.map(({ id }) => id));
            void openAddOverride(currentTarget, { guild, takenIds, onSelect }, { ariaLabel: t`Add Override` });
          }}
        >
          {t`Add Override`}
        </Button>
      </div>
    </Tooltip>
  );
});
