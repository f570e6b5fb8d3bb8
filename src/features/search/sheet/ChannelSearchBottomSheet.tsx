import { t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { observer } from "mobx-react-lite";
import { useEffect, useRef, useState } from "react";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { Button } from "@/uikit/buttons/Button";
import { CloseButton } from "@/uikit/buttons/CloseButton";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { TextField } from "@/uikit/inputs/TextField";
import { useEscape } from "@/uikit/layers/useEscape";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { describeSearch } from "../results/describeSearch";
import { SearchResultsBody } from "../results/SearchResultsBody";
import { MobileChannelSearch } from "./MobileChannelSearch";
import { SearchFilterChips } from "./SearchFilterChips";
import styles from "./sheet.module.css";

/** Focusing the field at once would open the keyboard while the sheet is still sliding. */
const FOCUS_DELAY_MS = 100;

interface ChannelSearchBottomSheetProps {
  channel: ChannelRecord;
  isOpen: boolean;
  onClose: () => void;
  onJump: () => void;
}

/** Message search on phones. It keeps its search while closed. */
export const ChannelSearchBottomSheet = observer(function ChannelSearchBottomSheet(
  props: ChannelSearchBottomSheetProps,
) {
  const { isOpen, onClose } = props;
  const [form] = useState(() => MobileChannelSearch.of(props.channel));
  const input = useRef<HTMLInputElement>(null);
  const { search } = form;

  useEffect(() => {
    // With results to return to, the field isn't focused: the keyboard would cover them.
    if (!isOpen || form.search) return;
    const timer = setTimeout(() => input.current?.focus(), FOCUS_DELAY_MS);
    return () => clearTimeout(timer);
  }, [isOpen, form]);
  const [isFocused, setIsFocused] = useState(false);
  useEscape(isOpen && isFocused && form.text !== "", () => form.setText(""));

  const clear = () => {
    form.reset();
    input.current?.focus();
  };

  return (
    <BottomSheet isOpen={isOpen} onClose={onClose} snapPoints={[0, 1]} title={t`Search`} disablePadding>
      <form
        className={styles.form}
        onSubmit={(event) => {
          event.preventDefault();
          // Closes the keyboard, which would cover the results.
          input.current?.blur();
          form.submit();
        }}
      >
        <TextField
          ref={input}
          aria-label={t`Search messages`}
          placeholder={t`Search messages`}
          enterKeyHint="search"
          autoComplete="off"
          leftIcon={<MagnifyingGlassIcon size={16} weight="bold" />}
          rightElement={form.canSubmit && <CloseButton aria-label={t`Clear search`} onClick={clear} />}
          value={form.text}
          onChange={(event) => form.setText(event.target.value)}
          onFocus={() => setIsFocused(true)}
          onBlur={() => setIsFocused(false)}
        />
        <SearchFilterChips form={form} />
        <Button type="submit" disabled={!form.canSubmit}>{t`Search`}</Button>
        {search && search.total > 0 && (
          <p role="status" className={styles.note}>
            {describeSearch(search)}
          </p>
        )}
      </form>
      {search ? (
        <SearchResultsBody search={search} onJump={props.onJump} />
      ) : (
        <StatusSlate
          Icon={MagnifyingGlassIcon}
          title={t`Search messages`}
          description={t`Use filters or enter keywords to find messages`}
        />
      )}
    </BottomSheet>
  );
});
