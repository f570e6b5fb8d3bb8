import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { Button } from "@/uikit/buttons/Button";
import { FormFailure } from "@/uikit/forms/FormFailure";
import { TextField } from "@/uikit/inputs/TextField";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { GroupIconField } from "./GroupIconField";
import styles from "./groups.module.css";
import { useEditGroup } from "./useEditGroup";

interface EditGroupBottomSheetProps {
  channelId: Id;
  isOpen: boolean;
  onClose: () => void;
}

export const EditGroupBottomSheet = observer(function EditGroupBottomSheet({
  channelId,
  ...sheet
}: EditGroupBottomSheetProps) {
  const { channel, form } = useEditGroup(channelId, sheet.onClose);
  if (!channel) return null;

  return (
    <BottomSheet {...sheet} snapPoints={[0, 1]} title={t`Edit Group`}>
      <form aria-label={t`Edit group form`} noValidate className={styles.form} onSubmit={form.handleSubmit}>
        <GroupIconField channel={channel} {...form.control("icon")} error={form.getError("icon")} />
        <TextField {...form.field("name")} autoComplete="off" label={t`Group Name`} placeholder={t`My Group`} />
        <FormFailure form={form} />
        <Button type="submit" fitContainer submitting={form.isSubmitting}>{t`Save`}</Button>
      </form>
    </BottomSheet>
  );
});
