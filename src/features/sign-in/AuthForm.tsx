import { type ComponentProps, useEffect, useRef } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { afterPaint } from "@/uikit/util/afterPaint";
import styles from "./AuthForm.module.css";

/** The form of a sign-in page. Its first empty field gets the focus, except on phones, whose keyboard would cover it. */
export function AuthForm(props: ComponentProps<"form">) {
  const form = useRef<HTMLFormElement>(null);
  // Not `autoFocus`, which delays the first paint.
  useEffect(
    () =>
      afterPaint(() => {
        if (MobileLayoutStore.enabled || document.activeElement !== document.body) return;
        const fields = [...form.current!.querySelectorAll("input")];
        (fields.find(({ value }) => !value) ?? fields[0])?.focus();
      }),
    [],
  );
  return <form {...props} ref={form} className={styles.form} />;
}
