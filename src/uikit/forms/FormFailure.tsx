import styles from "./FormFailure.module.css";

/** Shows why a form couldn't be sent. Place it beside the button that sends the form, where the user looks. */
export function FormFailure({ form: { failure } }: { form: { failure?: string } }) {
  return failure ? (
    <p role="alert" className={styles.failure}>
      <bdi>{failure}</bdi>
    </p>
  ) : null;
}
