import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { InviteLimits } from "@/stores/invites/inviteActions";
import { getMaxAgeOptions, getMaxUsesOptions } from "@/stores/invites/inviteLimits";
import { Button } from "@/uikit/buttons/Button";
import { FormFailure } from "@/uikit/forms/FormFailure";
import type { useForm } from "@/uikit/forms/useForm";
import { Switch } from "@/uikit/inputs/Switch";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { Select } from "@/uikit/select/Select";
import styles from "../invites.module.css";

interface InviteLinkSettingsProps {
  form: ReturnType<typeof useForm<InviteLimits>>;
  onCancel: () => void;
}

export const InviteLinkSettings = observer(function InviteLinkSettings({ form, onCancel }: InviteLinkSettingsProps) {
  return (
    <>
      <ModalHeader title={t`Invite link settings`} />
      <ModalContent className={styles.stack}>
        <Select
          {...form.control("max_age")}
          label={t`Expire after`}
          options={getMaxAgeOptions()}
          isSearchable={false}
          error={form.getError("max_age")}
        />
        <Select
          {...form.control("max_uses")}
          label={t`Max number of uses`}
          options={getMaxUsesOptions(t`No limit`)}
          isSearchable={false}
          error={form.getError("max_uses")}
        />
        <Switch
          {...form.control("temporary")}
          label={t`Grant temporary membership`}
          description={t`Members will be removed when they go offline unless a role is assigned`}
        />
      </ModalContent>
      <ModalFooter>
        <FormFailure form={form} />
        <Button small autoFocus variant="secondary" disabled={form.isSubmitting} onClick={onCancel}>
          {t`Cancel`}
        </Button>
        <Button small submitting={form.isSubmitting} onClick={() => void form.submit()}>
          {t`Create New Link`}
        </Button>
      </ModalFooter>
    </>
  );
});
