import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { EmojiImage } from "@/chat/expressions/emoji/EmojiImage";
import { containsText } from "@/core/util/search";
import type { RtcRegion } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import { fetchChannelRtcRegions } from "@/stores/channels/channelActions";
import { getEmojiByName, getEmojiNameBySurrogates } from "@/stores/expressions/unicodeEmoji";
import type { SelectOption } from "@/uikit/select/options";
import { Select } from "@/uikit/select/Select";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import styles from "./RegionSelect.module.css";

const AUTOMATIC = "";

const getRegionName = ({ id, name }: RtcRegion) =>
  id === "us-east" ? t`US East` : id === "eu-central" ? t`EU Central` : name;

interface RegionSelectProps {
  channelId: Id;
  /** Null chooses the region automatically. */
  value: string | null;
  error: string | undefined;
  onChange: (region: string | null) => void;
}

export const RegionSelect = observer(function RegionSelect({ channelId, value, error, onChange }: RegionSelectProps) {
  const [regions, setRegions] = useState<readonly RtcRegion[]>();
  useEffect(() => {
    let isCurrent = true;
    fetchChannelRtcRegions(channelId).then(
      (list) => isCurrent && setRegions(list),
      () => {
        if (!isCurrent) return;
        setRegions([]);
        ToastStore.error(t`Failed to load voice regions for this channel.`);
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [channelId]);

  const findRegion = (id: string | null) => regions?.find((region) => region.id === id);
  function renderOption(option: SelectOption<string>) {
    const emoji = getEmojiByName(getEmojiNameBySurrogates(findRegion(option.value)?.emoji ?? "") ?? "");
    return (
      <span className={styles.region}>
        {emoji && <EmojiImage emoji={emoji} />}
        {option.label}
      </span>
    );
  }
  return (
    <Select
      label={t`Voice Region`}
      description={t`Select a voice region for this channel. Automatic uses the closest region.`}
      placeholder={t`Automatic`}
      isLoading={!regions}
      error={error}
      options={[
        { value: AUTOMATIC, label: t`Automatic` },
        ...(regions ?? []).map((region) => ({ value: region.id, label: getRegionName(region) })),
      ]}
      filterOption={({ label, value: id }, text) => containsText(text, label, id)}
      renderOption={renderOption}
      renderValue={([option]) => option && renderOption(option)}
      value={findRegion(value)?.id ?? AUTOMATIC}
      onChange={(id) => onChange(id || null)}
    />
  );
});
