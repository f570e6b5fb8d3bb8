import { type CSSProperties, type KeyboardEvent, type ReactNode, useRef, useState } from "react";
import { getReadingKey } from "../keybinds/getReadingKey";
import { classes } from "../styles/classes";
import { findNearestMarker } from "./nearestMarker";
import styles from "./Slider.module.css";

interface SliderProps {
  value: number;
  /** Called when a value is committed: by click, by key, at the end of a drag. */
  onValueChange?: (value: number) => void;
  /** Called with every value during a drag. */
  asValueChanges?: (value: number) => void;
  minValue?: number;
  maxValue?: number;
  step?: number;
  /** Values that are marked on the bar, which then runs from the lowest to the highest of them. */
  markers?: readonly number[];
  stickToMarkers?: boolean;
  markerPosition?: "above" | "below";
  onMarkerRender?: (marker: number) => ReactNode;
  /** The marker drawn as the default. */
  factoryDefaultValue?: number;
  /** Formats the value shown above the thumb. */
  onValueRender?: (value: number) => ReactNode;
  mini?: boolean;
  disabled?: boolean;
  /** False removes it from the tab order. */
  isFocusable?: boolean;
  className?: string;
  "aria-label": string;
}

/** Keys that go from one marker to the next. */
const KEY_STEPS: Readonly<Record<string, number>> = { ArrowLeft: -1, ArrowDown: -1, ArrowRight: 1, ArrowUp: 1 };

/** A controlled range input with optional markers. */
export function Slider({
  value,
  onValueChange,
  asValueChanges,
  minValue = 0,
  maxValue = 100,
  step,
  markers = [],
  stickToMarkers = false,
  markerPosition = "above",
  onMarkerRender = String,
  factoryDefaultValue,
  onValueRender,
  mini,
  disabled,
  isFocusable = true,
  className,
  "aria-label": label,
}: SliderProps) {
  // Set only during a drag. Otherwise `value` is shown, so a change that the parent refuses snaps back.
  const [dragged, setDragged] = useState<number>();
  const draggedFrom = useRef<number>(undefined);
  const shown = dragged ?? value;
  const marks = [...markers].sort((a, b) => a - b);
  const lowest = marks[0] ?? minValue;
  const highest = marks.at(-1) ?? maxValue;
  const at = (part: number) => ({ "--at": (part - lowest) / (highest - lowest || 1) }) as CSSProperties;

  const valueText = onValueRender?.(shown);

  function handleInput(next: number) {
    const allowed = stickToMarkers ? marks[findNearestMarker(marks, next)]! : next;
    if (draggedFrom.current === undefined) return onValueChange?.(allowed);
    setDragged(allowed);
    asValueChanges?.(allowed);
  }

  function endDrag() {
    const from = draggedFrom.current;
    draggedFrom.current = undefined;
    setDragged(undefined);
    // Not compared with `value`, which the parent may have changed during the drag.
    if (from !== undefined && shown !== from) onValueChange?.(shown);
  }

  /** Restores the value from before the drag. Called when the browser takes over the touch to scroll the page. */
  function cancelDrag() {
    const from = draggedFrom.current;
    draggedFrom.current = undefined;
    setDragged(undefined);
    if (from !== undefined && shown !== from) asValueChanges?.(from);
  }

  function handleKeyDown(event: KeyboardEvent) {
    const direction = KEY_STEPS[getReadingKey(event.key)];
    if (!stickToMarkers || !direction) return;
    event.preventDefault();
    const next = marks[findNearestMarker(marks, shown) + direction];
    if (next !== undefined) handleInput(next);
  }

  return (
    <div
      className={classes(
        styles.slider,
        mini && styles.mini,
        marks.length > 0 && (markerPosition === "above" ? styles.labelsAbove : styles.labelsBelow),
        disabled && styles.disabled,
        className,
      )}
      style={at(shown)}
    >
      <div className={styles.bar}>
        <div className={styles.fill} />
      </div>
      {marks.map((mark) => (
        <span
          key={mark}
          className={classes(styles.mark, mark === factoryDefaultValue && styles.isDefault)}
          style={at(mark)}
          aria-hidden="true"
        >
          <span className={styles.markLabel}>{onMarkerRender(mark)}</span>
        </span>
      ))}
      <input
        type="range"
        data-focus-ring="off"
        className={styles.input}
        aria-label={label}
        aria-valuetext={typeof valueText === "string" ? valueText : undefined}
        min={lowest}
        max={highest}
        step={stickToMarkers ? "any" : (step ?? "any")}
        value={shown}
        disabled={disabled}
        tabIndex={isFocusable ? undefined : -1}
        onChange={(event) => handleInput(event.target.valueAsNumber)}
        onKeyDown={handleKeyDown}
        onPointerDown={({ button }) => {
          // Other buttons don't drag: their release may go to the browser's menu, and the drag would never end.
          if (button === 0) draggedFrom.current = shown;
        }}
        onPointerUp={endDrag}
        onPointerCancel={cancelDrag}
      />
      {onValueRender && !stickToMarkers && (
        <span className={styles.value} aria-hidden="true">
          {valueText}
        </span>
      )}
    </div>
  );
}
