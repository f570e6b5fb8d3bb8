import { t } from "@lingui/core/macro";
import { BugBeetleIcon } from "@phosphor-icons/react/dist/csr/BugBeetle";
import { observer } from "mobx-react-lite";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { modal } from "@/uikit/modals/opener";

const openDebugModal = modal(() => import("@/features/developer/DebugModal"));

const TEXTS = {
  user: () => ({ entry: t`Debug User`, title: t`User Debug`, tab: t`User Record` }),
  channel: () => ({ entry: t`Debug Channel`, title: t`Channel Debug`, tab: t`Channel Record` }),
  guild: () => ({ entry: t`Debug Guild`, title: t`Community Debug`, tab: t`Guild Record` }),
  member: () => ({ entry: t`Debug Member`, title: t`Community Member Debug`, tab: t`Guild Member Record` }),
};

/** Shows a record's raw data, in developer mode. */
export const DebugMenuItem = observer(function DebugMenuItem({
  kind,
  record,
}: {
  kind: keyof typeof TEXTS;
  record: object;
}) {
  if (!UserSettingsStore.developerMode) return null;
  const { entry, title, tab } = TEXTS[kind]();
  return (
    <MenuItem
      icon={<BugBeetleIcon weight="fill" />}
      onClick={() => void openDebugModal({ title, tabs: [{ id: "record", label: tab, data: record }] })}
    >
      {entry}
    </MenuItem>
  );
});
