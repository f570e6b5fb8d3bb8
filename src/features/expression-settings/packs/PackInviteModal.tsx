import { plural, t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { Pack } from "@/core/wire/expressions";
import { createPackInvite } from "@/stores/expressions/management/packActions";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { useForm } from "@/uikit/forms/useForm";
import { CopyLinkSection } from "@/uikit/inputs/CopyLinkSection";
import { Switch } from "@/uikit/inputs/Switch";
import { FormModal } from "@/uikit/modals/FormModal";
import { Select } from "@/uikit/select/Select";

const HOUR = 3600;

const getAges = () => [
  { value: 0, label: t`Never` },
  { value: HOUR / 2, label: t`30 minutes` },
  { value: HOUR, label: t`1 hour` },
  { value: 6 * HOUR, label: t`6 hours` },
  { value: 12 * HOUR, label: t`12 hours` },
  { value: 24 * HOUR, label: t`1 day` },
  { value: 7 * 24 * HOUR, label: t`7 days` },
];

const getUses = () =>
  [0, 1, 5, 10, 25, 50, 100].map((count) => ({
    value: count,
    label: count ? plural(count, { one: "# use", other: "# uses" }) : t`Unlimited`,
  }));

export const PackInviteModal = observer(function PackInviteModal({ pack }: { pack: Pack }) {
  const [code, setCode] = useState<string>();
  const form = useForm({
    initialValues: { max_age: 0, max_uses: 0, unique: false },
    firstField: "max_age",
    onSubmit: (limits) => createPackInvite(pack.id, limits).then(setCode, toastFailure),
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
      <Select {...form.control("max_age")} label={t`Expiration`} options={getAges()} isSearchable={false} />
      <Select {...form.control("max_uses")} label={t`Max uses`} options={getUses()} isSearchable={false} />
      <Switch
        {...form.control("unique")}
        label={t`Unique invite`}
        description={t`Each unique invite can only be used once.`}
      />
      {code && <CopyLinkSection label={t`Share this link`} link={`${RuntimeConfigStore.inviteEndpoint}/${code}`} />}
    </FormModal>
  );
});
