/*
 * Lets the viewer narrow the audit log to one user, with an extra first choice for all users. The
 * choices come from the guild's members in the member store, are labelled with name and tag, and
 * are sorted by that label. The chosen id lives in the parent, which passes it in and gets the new
 * one through the callback.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Avatar } from "@/avatars/Avatar";
import { getNameOrder } from "@/core/i18n/nameOrder";
import type { Id } from "@/core/wire/common";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { getNameWithTag } from "@/stores/users/getNameWithTag";
import { UserStore } from "@/stores/users/UserStore";
import type { SelectOption } from "@/uikit/select/options";
import { Select } from "@/uikit/select/Select";
import styles from "./AuditLog.module.css";

interface AuditLogUserFilterProps {
  guildId: Id;
  value: Id;
  onChange: (userId: Id) => void;
}

export const AuditLogUserFilter = observer(function AuditLogUserFilter({
  guildId,
  value,
  onChange,
}: AuditLogUserFilterProps) {
  const compare = getNameOrder();
  // The sort works in place, but on the new array that map returns, so the store's own list keeps
  // its order.
  const options = GuildMemberStore.getMembers(guildId)
    .map(({ user }) => ({ value: user.id, label: getNameWithTag(user, guildId) }))
    .sort((a, b) => compare(a.label, b.label));

  // Draws both the list items and the selected value. An option without a matching user, such as
  // the one for all users, shows its label without an avatar.
  function renderOption(option: SelectOption<Id>) {
    const user = UserStore.getUser(option.value);
    return (
      <span className={styles.option}>
        {user && <Avatar aria-hidden user={user} guildId={guildId} size={28} />}
        {option.label}
      </span>
    );
  }

  return (
    <Select
      label={t`Filter by user`}
      placeholder={t`All Users`}
      options={[{ value: "", label: t`All Users` }, ...options]}
      value={value}
      renderOption={renderOption}
      renderValue={(selected) => selected[0] && renderOption(selected[0])}
      onChange={onChange}
    />
  );
});
