import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { WindowStore } from "@/core/window/WindowStore";
import { Button } from "@/uikit/buttons/Button";
import { isComposing } from "@/uikit/keybinds/isComposing";
import { useEscape } from "@/uikit/layers/useEscape";
import styles from "./results.module.css";
import { buildSearchPageItems, getSearchPageButtonCount } from "./searchPages";

interface SearchPaginationProps {
  page: number;
  pageCount: number;
  onPageChange: (page: number) => void;
}

export const SearchPagination = observer(function SearchPagination(props: SearchPaginationProps) {
  const { page: currentPage, pageCount: totalPages } = props;
  const [inputSide, setInputSide] = useState<"left" | "right">();
  /** The side whose input was closed with a key. The "…" button that replaces the input takes the focus. */
  const [closedSide, setClosedSide] = useState<"left" | "right">();

  function openInput(side: "left" | "right") {
    setInputSide(side);
    setClosedSide(undefined);
  }

  function closeInput() {
    setClosedSide(inputSide);
    setInputSide(undefined);
  }
  useEscape(inputSide !== undefined, closeInput);

  function goTo(page: number) {
    if (Number.isInteger(page) && page >= 1 && page <= totalPages && page !== currentPage) props.onPageChange(page);
  }

  function renderItem(item: number | "left" | "right") {
    if (item === inputSide) {
      return (
        <input
          key={item}
          // biome-ignore lint/a11y/noAutofocus: it replaces the button that was just pressed
          autoFocus
          inputMode="numeric"
          aria-label={t`Go to page`}
          placeholder={String(item === "left" ? 1 : totalPages)}
          className={styles.pageInput}
          onBlur={() => setInputSide(undefined)}
          onKeyDown={(event) => {
            if (event.key !== "Enter" || isComposing(event.nativeEvent)) return;
            // The same Enter would press the button that gets the focus.
            event.preventDefault();
            closeInput();
            goTo(Number(event.currentTarget.value));
          }}
        />
      );
    }
    const isPage = typeof item === "number";
    return (
      <button
        key={item}
        type="button"
        // biome-ignore lint/a11y/noAutofocus: it had the focus before the input did
        autoFocus={item === closedSide}
        aria-label={isPage ? t`Go to page ${{ page: item }}` : t`Jump to page`}
        aria-current={item === currentPage ? "page" : undefined}
        className={styles.page}
        onClick={() => (isPage ? goTo(item) : openInput(item))}
      >
        {isPage ? item : "…"}
      </button>
    );
  }

  if (MobileLayoutStore.enabled) {
    return (
      <div className={styles.pages}>
        <Button
          small
          fitContent
          variant="secondary"
          disabled={currentPage === 1}
          onClick={() => goTo(currentPage - 1)}
        >{t`Previous`}</Button>
        <span className={styles.position}>{t`Page ${currentPage} of ${totalPages}`}</span>
        <Button
          small
          fitContent
          variant="secondary"
          disabled={currentPage === totalPages}
          onClick={() => goTo(currentPage + 1)}
        >{t`Next`}</Button>
      </div>
    );
  }
  const buttons = getSearchPageButtonCount(WindowStore.windowSize.width);
  return <div className={styles.pages}>{buildSearchPageItems(currentPage, totalPages, buttons).map(renderItem)}</div>;
});
