import { useEffect } from "react";
import { useCloseMenu } from "./MenuContext";

/** Closes the menu once its `subject` is gone, for example because the channel was deleted. */
export function useCloseMenuWithout(subject: object | undefined): void {
  const close = useCloseMenu();
  useEffect(() => {
    if (!subject) close();
  });
}
