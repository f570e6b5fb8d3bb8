import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { Button } from "../buttons/Button";
import { FieldError } from "../forms/FieldError";
import styles from "./ProfileImageField.module.css";
import { describeProfileImage, type ProfileImageKind } from "./profileImages";

interface ProfileImageFieldProps {
  kind: ProfileImageKind;
  /** Adds a button that changes the picture. */
  onChoose?: () => void;
  /** Adds a button that removes the picture. */
  onRemove?: () => void;
  isChoosingDisabled?: boolean;
  /** Replaces the line about formats and sizes; null leaves it out. */
  hint?: ReactNode;
  error?: string;
  /** Stands between the label and the buttons. */
  children?: ReactNode;
}

/** The buttons that change the avatar or the banner of a person or a bot. */
export const ProfileImageField = observer(function ProfileImageField(props: ProfileImageFieldProps) {
  const texts = describeProfileImage(props.kind);
  const { kind, onChoose, onRemove, isChoosingDisabled, hint = texts.hint, error, children } = props;
  return (
    <div className={styles.field}>
      <p className={styles.label}>{texts.name}</p>
      {children}
      {(onChoose || onRemove) && (
        <div className={styles.buttons}>
          {onChoose && (
            <Button small fitContent name={kind} disabled={isChoosingDisabled} onClick={onChoose}>
              {texts.change}
            </Button>
          )}
          {onRemove && (
            <Button small fitContent variant="secondary" onClick={onRemove}>
              {texts.remove}
            </Button>
          )}
        </div>
      )}
      {hint && <p className={styles.hint}>{hint}</p>}
      <FieldError error={error} />
    </div>
  );
});
