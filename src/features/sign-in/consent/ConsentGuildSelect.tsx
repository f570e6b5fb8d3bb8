import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { GuildIcon } from "@/avatars/GuildIcon";
import { describeFormError } from "@/uikit/forms/describeFormError";
import { Select } from "@/uikit/select/Select";
import styles from "./Consent.module.css";
import { type ConsentFlow, canAddBot } from "./ConsentFlow";

export const ConsentGuildSelect = observer(function ConsentGuildSelect({ flow }: { flow: ConsentFlow }) {
  const { items: guilds, status, error } = flow.guilds;
  const isLoading = status === "pending";
  const options = guilds.map((guild) => ({
    value: guild.id,
    label: guild.name || t`Unknown community`,
    isDisabled: !canAddBot(guild),
  }));

  return (
    <section className={styles.group}>
      <Select
        label={t`Add bot to a community`}
        description={
          <Trans>
            Select a community where you have <strong>Manage Community</strong> permissions.
          </Trans>
        }
        placeholder={isLoading ? t`Loading communities...` : t`Choose a community`}
        options={options}
        value={flow.guildId ?? null}
        onChange={(guildId) => flow.chooseGuild(guildId)}
        isLoading={isLoading}
        disabled={options.length === 0}
        error={status === "error" ? describeFormError(error, t`Failed to load your communities.`).message : undefined}
        renderOption={(option) => (
          <span className={styles.row}>
            <GuildIcon guild={guilds.find(({ id }) => id === option.value)!} size={24} />
            <span className={styles.grow}>
              <bdi>{option.label}</bdi>
              {option.isDisabled && <span className={styles.hint}>{t`No Manage Community permission`}</span>}
            </span>
          </span>
        )}
      />
      {status === "success" && !guilds.some(canAddBot) && (
        <p className={styles.hint}>
          <Trans>
            No communities available with <strong>Manage Community</strong> permissions.
          </Trans>
        </p>
      )}
    </section>
  );
});
