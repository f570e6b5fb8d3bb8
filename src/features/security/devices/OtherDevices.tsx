import { plural, t } from "@lingui/core/macro";
import { CheckSquareIcon } from "@phosphor-icons/react/dist/csr/CheckSquare";
import { SquareIcon } from "@phosphor-icons/react/dist/csr/Square";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import type { Icon } from "@phosphor-icons/react/dist/lib/types";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { AuthSession } from "@/core/wire/account";
import { Button } from "@/uikit/buttons/Button";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import shared from "../Security.module.css";
import { logoutAuthSessions } from "../securityRequests";
import { AuthSessionItem } from "./AuthSessionItem";
import styles from "./Devices.module.css";
import { type Selection, toggleSelection } from "./toggleSelection";

interface OtherDevicesProps {
  sessions: readonly AuthSession[];
  onLoggedOut: (ids: readonly string[]) => void;
}

const describeLogout = (sessionCount: number) =>
  plural(sessionCount, { one: "Log out # device", other: "Log out # devices" });

const renderTool = (label: string, ToolIcon: Icon, onClick: () => void) => (
  <Tooltip text={label}>
    <Button compact square variant="secondary" aria-label={label} icon={<ToolIcon size={18} />} onClick={onClick} />
  </Tooltip>
);

export const OtherDevices = observer(function OtherDevices({ sessions, onLoggedOut }: OtherDevicesProps) {
  // Null outside selection mode.
  const [selection, setSelection] = useState<Selection | null>(null);
  const allIds = sessions.map(({ id }) => id);
  const selected = selection?.ids ?? [];

  function confirmLogout(ids: readonly string[]) {
    void openConfirm({
      title: describeLogout(ids.length),
      description: plural(ids.length, {
        one: "This will log out the selected device from your account. You will need to log in again on that device.",
        other:
          "This will log out the selected devices from your account. You will need to log in again on those devices.",
      }),
      primaryText: t`Continue`,
      primaryVariant: "primary",
      async onPrimary() {
        await logoutAuthSessions(ids);
        setSelection(null);
        onLoggedOut(ids);
        ToastStore.success(t`Device revoked`);
      },
    });
  }

  return (
    <section className={styles.list}>
      <header className={styles.header}>
        <h3>{t`Other Devices`}</h3>
        {selection &&
          (selected.length === allIds.length
            ? renderTool(t`Clear Selection`, SquareIcon, () => setSelection({ ...selection, ids: [] }))
            : renderTool(t`Select All`, CheckSquareIcon, () => setSelection({ ...selection, ids: allIds })))}
        {sessions.length > 1 &&
          (selection
            ? renderTool(t`Exit Selection Mode`, XIcon, () => setSelection(null))
            : renderTool(t`Enter Selection Mode`, CheckSquareIcon, () => setSelection({ ids: [] })))}
      </header>
      {sessions.map((session) => (
        <AuthSessionItem
          key={session.id}
          authSession={session}
          isSelected={selected.includes(session.id)}
          onSelect={
            selection ? (isRange) => setSelection(toggleSelection(selection, allIds, session.id, isRange)) : undefined
          }
          onRevoke={() => confirmLogout([session.id])}
        />
      ))}
      {sessions.length > 1 && (
        <div className={shared.buttons}>
          <Button
            small
            fitContent
            variant="danger-secondary"
            onClick={() => confirmLogout(selected.length > 0 ? selected : allIds)}
          >
            {selected.length > 0 ? describeLogout(selected.length) : t`Log Out All Other Devices`}
          </Button>
          <p className={shared.text}>{t`You'll have to log back in on all logged out devices`}</p>
        </div>
      )}
    </section>
  );
});
