import styles from "./FormFailure.module.css";

/** Why a form couldn't be sent. Stands beside its button, where the user looks. */
export function FormFailure({ form: { failure } }: { form: { failure?: string } }) {
  return failure ? (
    <p role="alert" className={styles.failure}>
      <bdi>{failure}</bdi>
    </p>
  ) : null;
}
