import { t } from "@lingui/core/macro";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Id } from "@/core/wire/common";
import { Button } from "@/uikit/buttons/Button";
import { keepFieldFocus } from "@/uikit/focus/fieldFocus";
import { isSecondHalf } from "@/uikit/layers/isSecondHalf";
import { loadToOpen } from "@/uikit/util/loading";
import { createNewRole } from "./roleDialogs";

export const CreateRoleButton = observer(function CreateRoleButton({
  guildId,
  onCreated,
}: {
  guildId: Id;
  onCreated: (roleId: Id) => void;
}) {
  const [isCreating, setIsCreating] = useState(false);
  async function create() {
    setIsCreating(true);
    // The user may type the role's name at once. `loadToOpen` keeps it out of other fields until the name field opens.
    const roleId = await loadToOpen(() => createNewRole(guildId));
    setIsCreating(false);
    if (roleId) onCreated(roleId);
  }
  return (
    <Button
      small
      leftIcon={<PlusIcon size={16} weight="bold" />}
      submitting={isCreating}
      // The second half of a double click neither creates another role nor takes the focus from the name.
      onMouseDown={keepFieldFocus}
      onClick={(event) => isSecondHalf(event) || void create()}
    >
      {t`Create Role`}
    </Button>
  );
});
