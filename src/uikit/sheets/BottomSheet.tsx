/*
 * Assembles a sheet from a handle, a header row and padded content, each of which can be switched
 * off. Remaining props pass through to `Sheet`, and `onClose` among them also serves the close
 * button.
 */
import type { ReactNode } from "react";
import { CloseButton } from "../buttons/CloseButton";
import { Sheet, type SheetProps } from "./Sheet";
import { SheetContent } from "./SheetContent";
import { SheetHandle } from "./SheetHandle";
import { SheetHeader } from "./SheetHeader";
import { SheetTitle } from "./SheetTitle";

/**
 * Used unless the caller passes `snapPoints`, since `rest` is spread after it.
 */
const SNAP_POINTS = [0, 0.5, 0.8, 1];

interface BottomSheetProps extends Omit<SheetProps, "className"> {
  /**
   * A string also labels the sheet for screen readers, even when no header is drawn.
   */
  title?: ReactNode;
  leadingAction?: ReactNode;
  trailingAction?: ReactNode;
  /** Stands under the header's row, or in its place. */
  headerSlot?: ReactNode;
  showHandle?: boolean;
  showCloseButton?: boolean;
  /**
   * Drops the title, both actions and the close button together.
   */
  disableDefaultHeader?: boolean;
  /** For content that scrolls by itself. */
  disablePadding?: boolean;
  containerClassName?: string;
  /**
   * Has no effect with `disablePadding`, because `SheetContent` is not drawn then.
   */
  contentClassName?: string;
}

/** A sheet with a handle, a title and scrolling content. Most panels in the phone layout use it. */
export function BottomSheet({
  title,
  leadingAction,
  trailingAction,
  headerSlot,
  showHandle = true,
  showCloseButton = true,
  disableDefaultHeader = false,
  disablePadding = false,
  containerClassName,
  contentClassName,
  children,
  ...rest
}: BottomSheetProps) {
  // The close button alone is enough for a header, so one appears by default even without a title.
  // With `showCloseButton` false and no title or action, `headerSlot` takes the row's place.
  const hasHeader = !disableDefaultHeader && (title || leadingAction || trailingAction || showCloseButton);
  return (
    <Sheet
      aria-label={typeof title === "string" ? title : undefined}
      snapPoints={SNAP_POINTS}
      {...rest}
      className={containerClassName}
    >
      {showHandle && <SheetHandle />}
      {hasHeader ? (
        <SheetHeader
          leading={leadingAction}
          trailing={
            <>
              {trailingAction}
              {showCloseButton && <CloseButton onClick={rest.onClose} />}
            </>
          }
          after={headerSlot}
          safeAreaTop={!showHandle}
        >
          {title && <SheetTitle>{title}</SheetTitle>}
        </SheetHeader>
      ) : (
        headerSlot
      )}
      {disablePadding ? children : <SheetContent className={contentClassName}>{children}</SheetContent>}
    </Sheet>
  );
}
