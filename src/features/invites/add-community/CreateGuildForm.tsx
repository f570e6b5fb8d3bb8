import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useId, useState } from "react";
import { GuildIcon } from "@/avatars/GuildIcon";
import { waitUntilKnown } from "@/core/util/waitUntilKnown";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { createGuild } from "@/stores/guilds/guildActions";
import { Button } from "@/uikit/buttons/Button";
import { chooseImage } from "@/uikit/crop/chooseImage";
import { CropAssetType } from "@/uikit/crop/cropAssets";
import { keepFieldFocus } from "@/uikit/focus/fieldFocus";
import { useForm } from "@/uikit/forms/useForm";
import { FieldSet } from "@/uikit/inputs/FieldSet";
import { TextField } from "@/uikit/inputs/TextField";
import { FormModalBody } from "@/uikit/modals/FormModalBody";
import { useCloseModal, useIsModalOpen } from "@/uikit/modals/ModalContext";
import styles from "./AddGuildModal.module.css";
import { suggestGuildName } from "./suggestGuildName";

export const CreateGuildForm = observer(function CreateGuildForm() {
  const close = useCloseModal();
  const isOpen = useIsModalOpen();
  const iconId = useId();
  const [suggestion] = useState(suggestGuildName);
  const form = useForm<{ name: string; icon?: string | null }>({
    initialValues: { name: "", icon: undefined },
    async onSubmit(_, values) {
      const guild = await createGuild(values);
      await waitUntilKnown(() => GuildStore.getGuild(guild.id));
      if (!isOpen()) return;
      close();
      transitionTo(Routes.guildChannel(guild.id, guild.system_channel_id));
    },
  });
  const { name, icon } = form.values;

  const choose = () =>
    void chooseImage(CropAssetType.GUILD_ICON, {
      name: t`Icon`,
      animatedRefusal: t`Animated icons are not supported when creating a new community. Please use JPEG, PNG, or WebP.`,
      onChosen: (dataUrl) => form.setValue("icon", dataUrl),
    });

  return (
    <FormModalBody
      title={t`Create a Community`}
      description={t`Create a community for you and your friends to chat.`}
      form={form}
      formLabel={t`Create community form`}
      submitText={t`Create Community`}
      canSubmit={name.trim() !== ""}
    >
      <FieldSet
        id={iconId}
        label={t`Community Icon`}
        error={form.getError("icon")}
        footer={t`JPEG, PNG, WebP. Max 10MB. Recommended: 512×512px`}
      >
        {/* biome-ignore lint/a11y/noStaticElementInteractions: a press on a button inside doesn't end the typing */}
        <div className={styles.icon} onMouseDown={keepFieldFocus}>
          <GuildIcon guild={{ id: "0", name }} size={64} previewUrl={icon ?? undefined} />
          <Button compact fitContent variant="secondary" onClick={choose}>
            {icon ? t`Change Icon` : t`Upload Icon`}
          </Button>
          {icon && (
            <Button compact fitContent variant="secondary" onClick={() => form.setValue("icon", null)}>
              {t`Remove Icon`}
            </Button>
          )}
        </div>
      </FieldSet>
      <TextField
        {...form.field("name")}
        label={t`Community Name`}
        placeholder={suggestion}
        maxLength={100}
        autoComplete="off"
        autoFocus
        required
      />
      <p className={styles.guidelines}>
        <Trans>
          By creating a community, you agree to follow and uphold the{" "}
          <a href={Routes.guidelines()} target="_blank" rel="noopener noreferrer">
            Nembra Community Guidelines
          </a>
          .
        </Trans>
      </p>
    </FormModalBody>
  );
});
