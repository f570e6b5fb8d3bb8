import type { ComponentProps, PointerEvent } from "react";
import { classes } from "../styles/classes";
import styles from "./LongPressable.module.css";
import { usePressable } from "./usePressable";

interface LongPressableProps extends ComponentProps<"div"> {
  onLongPress?: (event: PointerEvent) => void;
  /** The long press's duration in milliseconds, 500 by default. */
  delay?: number;
  disabled?: boolean;
  pressedClassName?: string;
}

export function LongPressable({
  onLongPress,
  delay,
  disabled,
  pressedClassName,
  className,
  onPointerDown,
  onContextMenu,
  ...rest
}: LongPressableProps) {
  const press = usePressable({ disabled: disabled || !onLongPress, onLongPress, delay });
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: keyboards reach the same actions by menu
    <div
      {...rest}
      className={classes(onLongPress && styles.longPressable, className, press.isPressed && pressedClassName)}
      onPointerDown={(event) => {
        onPointerDown?.(event);
        press.onPointerDown(event);
      }}
      onContextMenu={(event) => {
        // Mobile browsers fire `contextmenu` for the same long press.
        if (press.isPressed) event.preventDefault();
        onContextMenu?.(event);
      }}
    />
  );
}
