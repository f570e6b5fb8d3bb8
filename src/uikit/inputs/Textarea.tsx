import { type ComponentProps, type ReactNode, useId } from "react";
import { classes } from "../styles/classes";
import { errorIdOf, FieldSet, type FieldSetProps, getFrameClass } from "./FieldSet";
import styles from "./Textarea.module.css";
import { TextareaAutosize } from "./TextareaAutosize";

interface TextareaProps extends Omit<FieldSetProps, "labelRight">, Omit<ComponentProps<"textarea">, "value"> {
  value: string;
  minRows?: number;
  maxRows?: number;
  /** Shows the text's length and `maxLength` beside the label. */
  showCharacterCount?: boolean;
  /** Stands at the end of the label's row. */
  actionButton?: ReactNode;
  /** Stands inside the field, beside the text. */
  innerActionButton?: ReactNode;
}

/** Several lines of text, with label, error and footer. */
export function Textarea({
  label,
  error,
  footer,
  showCharacterCount,
  actionButton,
  innerActionButton,
  minRows = 2,
  maxRows = 10,
  id: givenId,
  className,
  ...rest
}: TextareaProps) {
  const ownId = useId();
  const id = givenId ?? ownId;
  const isInvalid = Boolean(error);
  const hasCount = showCharacterCount && rest.maxLength !== undefined;

  return (
    <FieldSet
      id={id}
      label={label}
      error={error}
      footer={footer}
      labelRight={
        <span className={styles.right}>
          {hasCount && (
            <span className={styles.count}>
              {rest.value.length}/{rest.maxLength}
            </span>
          )}
          {actionButton}
        </span>
      }
    >
      <div className={classes(getFrameClass({ isInvalid }), styles.frame, className)} data-focus-ring="within">
        <TextareaAutosize
          readOnly={!rest.onChange}
          {...rest}
          id={id}
          minRows={minRows}
          maxRows={maxRows}
          aria-invalid={isInvalid || undefined}
          aria-describedby={isInvalid ? errorIdOf(id) : rest["aria-describedby"]}
          className={styles.text}
        />
        {innerActionButton}
      </div>
    </FieldSet>
  );
}
