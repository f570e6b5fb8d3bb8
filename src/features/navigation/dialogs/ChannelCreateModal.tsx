import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { ChannelType } from "@/core/api/constants";
import { isWebUrl } from "@/core/util/parseUrl";
import { waitUntilKnown } from "@/core/util/waitUntilKnown";
import type { Id } from "@/core/wire/common";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { createChannel } from "@/stores/channels/channelActions";
import { KeyboardModeStore } from "@/uikit/focus/KeyboardModeStore";
import { useForm } from "@/uikit/forms/useForm";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { TextField } from "@/uikit/inputs/TextField";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal, useIsModalOpen } from "@/uikit/modals/ModalContext";
import styles from "./dialogs.module.css";
import { MAX_NAME_LENGTH, requireName } from "./nameRule";

const { GUILD_TEXT, GUILD_VOICE, GUILD_LINK } = ChannelType;
const MAX_URL_LENGTH = 1024;

const getChannelTypeOptions = () => [
  { value: GUILD_TEXT, name: t`Text Channel`, desc: t`Send messages, images, GIFs, and emoji` },
  { value: GUILD_VOICE, name: t`Voice Channel`, desc: t`Hang out together with voice, video, and screen share` },
  { value: GUILD_LINK, name: t`Link Channel`, desc: t`Quick access to an external website or resource` },
];

interface ChannelCreateModalProps {
  guildId: Id;
  /** The category in which the channel is created. */
  parentId?: Id;
}

export const ChannelCreateModal = observer(function ChannelCreateModal({ guildId, parentId }: ChannelCreateModalProps) {
  const close = useCloseModal();
  const isOpen = useIsModalOpen();
  const nameField = useRef<HTMLInputElement>(null);
  const form = useForm({
    initialValues: { type: GUILD_TEXT as ChannelType, name: "", url: "" },
    rules: {
      name: requireName,
      url: (url, { type }) =>
        type === GUILD_LINK && !isWebUrl(url.trim()) && t`Enter an address that begins with https:// or http://.`,
    },
    async onSubmit(_, { type, name, url }) {
      const channel = await createChannel(guildId, {
        type,
        name,
        url: type === GUILD_LINK ? url.trim() : null,
        parent_id: parentId ?? null,
      });
      if (type === GUILD_TEXT) {
        await waitUntilKnown(() => ChannelStore.getChannel(channel.id));
        if (isOpen()) transitionTo(Routes.guildChannel(guildId, channel.id));
      }
      close();
    },
  });

  return (
    <FormModal title={t`Create Channel`} form={form} submitText={t`Create Channel`}>
      <div className={styles.field}>
        <h3 className={styles.label}>{t`Channel Type`}</h3>
        <RadioGroup
          {...form.control("type")}
          aria-label={t`Channel type selection`}
          options={getChannelTypeOptions()}
          // After choosing with the mouse, the user types the name.
          onClick={() => KeyboardModeStore.keyboardModeEnabled || nameField.current?.focus()}
        />
      </div>
      <TextField
        {...form.field("name")}
        ref={nameField}
        autoFocus
        autoComplete="off"
        label={t`Name`}
        placeholder={t`new-channel`}
        maxLength={MAX_NAME_LENGTH}
      />
      {form.values.type === GUILD_LINK && (
        <TextField
          {...form.field("url")}
          type="url"
          label={t`URL`}
          placeholder="https://example.com"
          maxLength={MAX_URL_LENGTH}
        />
      )}
    </FormModal>
  );
});
