import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Pack } from "@/core/wire/expressions";
import { createPackInvite } from "@/stores/expressions/management/packActions";
import { getInviteLink } from "@/stores/invites/inviteActions";
import { getMaxAgeOptions, getMaxUsesOptions } from "@/stores/invites/inviteLimits";
import { useForm } from "@/uikit/forms/useForm";
import { CopyLinkSection } from "@/uikit/inputs/CopyLinkSection";
import { Switch } from "@/uikit/inputs/Switch";
import { FormModal } from "@/uikit/modals/FormModal";
import { Select } from "@/uikit/select/Select";

export const PackInviteModal = observer(function PackInviteModal({ pack }: { pack: Pack }) {
  const [code, setCode] = useState<string>();
  const form = useForm({
    initialValues: { max_age: 0, max_uses: 0, unique: false },
    onSubmit: (_, limits) => createPackInvite(pack.id, limits).then(setCode),
  });
  const isEmoji = pack.type === "emoji";

  return (
    <FormModal
      title={isEmoji ? t`Emoji Pack Invite` : t`Sticker Pack Invite`}
      description={
        isEmoji
          ? t`Send a link to let others install your emoji pack. The pack installs automatically when the recipient accepts.`
          : t`Share your sticker pack with others via a simple invite link.`
      }
      form={form}
      submitText={t`Generate Invite`}
      cancelText={t`Close`}
    >
      <Select {...form.control("max_age")} label={t`Expiration`} options={getMaxAgeOptions()} isSearchable={false} />
      <Select
        {...form.control("max_uses")}
        label={t`Max uses`}
        options={getMaxUsesOptions(t`Unlimited`)}
        isSearchable={false}
      />
      <Switch
        {...form.control("unique")}
        label={t`Single-use invite`}
        description={t`Each single-use invite works once.`}
      />
      {code && <CopyLinkSection label={t`Share this link`} link={getInviteLink(code)} />}
    </FormModal>
  );
});
