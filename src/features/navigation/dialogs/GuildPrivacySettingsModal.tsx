import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import type { Id } from "@/core/wire/common";
import { Button } from "@/uikit/buttons/Button";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { Switch } from "@/uikit/inputs/Switch";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";

export const GuildPrivacySettingsModal = observer(function GuildPrivacySettingsModal({ guildId }: { guildId: Id }) {
  const close = useCloseModal();

  function setAllowed(isAllowed: boolean) {
    UserSettingsStore.saveSettings(({ restrictedGuilds }) => {
      const others = restrictedGuilds.filter((id) => id !== guildId);
      return { restrictedGuilds: isAllowed ? others : [...others, guildId] };
    }).catch(toastFailure);
  }

  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={t`Privacy Settings`} />
      <ModalContent>
        <Switch
          label={t`Allow direct messages from other members in this community`}
          value={!UserSettingsStore.restrictedGuilds.includes(guildId)}
          onChange={setAllowed}
        />
      </ModalContent>
      <ModalFooter>
        <Button small onClick={close}>{t`Done`}</Button>
      </ModalFooter>
    </ModalRoot>
  );
});
