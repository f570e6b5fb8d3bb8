import type { ComponentProps, MouseEvent, ReactNode } from "react";
import { Spinner } from "../indicators/Spinner";
import { classes } from "../styles/classes";
import styles from "./Button.module.css";

export interface ButtonProps extends ComponentProps<"button"> {
  variant?: "primary" | "secondary" | "danger-primary" | "danger-secondary" | "inverted" | "inverted-outline";
  /** 40 pixels high instead of 44. */
  small?: boolean;
  /** 32 pixels high. */
  compact?: boolean;
  /** 24 pixels high. */
  superCompact?: boolean;
  /** Shows `icon` alone; give an `aria-label`. */
  square?: boolean;
  icon?: ReactNode;
  leftIcon?: ReactNode;
  rightIcon?: ReactNode;
  /** Shows a spinner in place of the label and ignores presses. */
  submitting?: boolean;
  type?: "button" | "submit";
  fitContainer?: boolean;
  fitContent?: boolean;
  recording?: boolean;
  /** Gives the button the size of a loading placeholder: 36 pixels high, full width. */
  matchSkeletonHeight?: boolean;
  contentClassName?: string;
}

export function Button({
  variant = "primary",
  small,
  compact,
  superCompact,
  square,
  icon,
  leftIcon,
  rightIcon,
  submitting,
  disabled,
  type = "button",
  fitContainer,
  fitContent,
  recording,
  matchSkeletonHeight,
  className,
  contentClassName,
  onClick,
  children,
  ...rest
}: ButtonProps) {
  function handleClick(event: MouseEvent<HTMLButtonElement>) {
    if (submitting) event.preventDefault();
    else onClick?.(event);
  }

  return (
    <button
      {...rest}
      type={type}
      disabled={disabled}
      aria-busy={submitting || undefined}
      onClick={handleClick}
      className={classes(
        styles.button,
        styles[variant],
        superCompact ? styles.superCompact : compact ? styles.compact : small && styles.small,
        matchSkeletonHeight && styles.skeletonHeight,
        square && styles.square,
        fitContent && styles.fitContent,
        fitContainer && styles.fitContainer,
        submitting && styles.submitting,
        recording && styles.recording,
        className,
      )}
    >
      <span className={classes(styles.content, contentClassName)}>
        {square ? (
          icon
        ) : (
          <>
            {leftIcon}
            {typeof children === "string" ? <span className={styles.label}>{children}</span> : children}
            {rightIcon}
          </>
        )}
      </span>
      {submitting && (
        <span className={styles.spinner}>
          <Spinner size="small" />
        </span>
      )}
    </button>
  );
}
