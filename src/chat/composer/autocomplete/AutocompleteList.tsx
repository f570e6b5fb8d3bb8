import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Fragment, type RefObject, useCallback, useEffect, useId, useLayoutEffect, useRef } from "react";
import { createPortal } from "react-dom";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { AutocompleteStore } from "@/stores/drafts/AutocompleteStore";
import { overlayRoot } from "@/uikit/layers/overlayRoot";
import { usePlacement } from "@/uikit/layers/usePlacement";
import type { Editor } from "../editor/Editor";
import styles from "./Autocomplete.module.css";
import { AutocompleteItem } from "./AutocompleteItem";
import type { AutocompleteOption } from "./AutocompleteOption";
import { getSectionHeading } from "./describeOption";
import type { AutocompleteTrigger } from "./triggers";

interface AutocompleteListProps {
  editor: Editor;
  trigger: AutocompleteTrigger;
  channel: ChannelRecord | undefined;
  isComposer: boolean;
  frame: RefObject<HTMLElement | null> | undefined;
  options: readonly AutocompleteOption[];
  /** Whether the GIF search has failed. */
  hasFailed: boolean;
  selectedIndex: number;
  onSelect: (index: number) => void;
}

/** The suggestions, floating above the editor at its width. */
export const AutocompleteList = observer(function AutocompleteList(props: AutocompleteListProps) {
  const { editor, trigger, channel, isComposer, frame, options, hasFailed, selectedIndex, onSelect } = props;
  const id = useId();
  const popup = useRef<HTMLDivElement>(null);
  const anchor = frame?.current ?? editor.field;
  const selectedId = `${id}-${selectedIndex}`;
  const selected = options[selectedIndex];
  const highlightedId = selected?.type === "channel" ? selected.channel.id : undefined;
  const composerId = isComposer ? channel?.id : undefined;

  const latestSelect = useRef(onSelect);
  useLayoutEffect(() => {
    latestSelect.current = onSelect;
  });
  const handleSelect = useCallback((index: number) => latestSelect.current(index), []);

  usePlacement(anchor, popup, { placement: "top-start", offset: isComposer ? 4 : 8, padding: 10 });
  useLayoutEffect(() => {
    if (!anchor) return;
    const fit = () => popup.current?.style.setProperty("--anchor-width", `${anchor.offsetWidth}px`);
    const observer = new ResizeObserver(fit);
    observer.observe(anchor);
    fit();
    return () => observer.disconnect();
  }, [anchor]);
  useEffect(() => {
    if (!composerId) return;
    AutocompleteStore.setSuggestionsChannel(composerId);
    return () => AutocompleteStore.setSuggestionsChannel(null);
  }, [composerId]);
  useEffect(() => {
    AutocompleteStore.highlightChannel(highlightedId);
    return () => AutocompleteStore.highlightChannel(undefined);
  }, [highlightedId]);
  useEffect(() => {
    const { field } = editor;
    field?.setAttribute("aria-controls", id);
    field?.setAttribute("aria-activedescendant", selectedId);
    document.getElementById(selectedId)?.scrollIntoView({ block: "nearest", inline: "nearest" });
    return () => {
      field?.removeAttribute("aria-controls");
      field?.removeAttribute("aria-activedescendant");
    };
  }, [editor, id, selectedId]);

  const isGifs = trigger.type === "gif";
  const gifHeading = options.length > 0 ? t`GIFs` : t`No GIFs found`;
  const hasHeadings = trigger.type === "emoji" || trigger.type === "emojiReaction";
  return createPortal(
    <section
      aria-label={t`Suggestions`}
      ref={popup}
      className={styles.popup}
      onMouseDown={(event) => event.preventDefault()}
    >
      {isGifs && (
        <div className={styles.heading}>
          {hasFailed ? t`The GIF search didn't answer. Press Enter to try again.` : gifHeading}
        </div>
      )}
      <div id={id} role="listbox" aria-label={t`Suggestions`} className={isGifs ? styles.strip : styles.list}>
        {options.map((option, index) => {
          const isSectionStart = option.type !== options[index - 1]?.type;
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: rows have no state, and are reused while the user types
            <Fragment key={index}>
              {isSectionStart && index > 0 && <div className={styles.divider} aria-hidden />}
              {isSectionStart && hasHeadings && (
                <div className={styles.heading} aria-hidden>
                  {getSectionHeading(option.type)}
                </div>
              )}
              <AutocompleteItem
                id={`${id}-${index}`}
                {...option}
                index={index}
                currentChannel={channel}
                isSelected={index === selectedIndex}
                onSelect={handleSelect}
              />
            </Fragment>
          );
        })}
      </div>
    </section>,
    overlayRoot,
  );
});
