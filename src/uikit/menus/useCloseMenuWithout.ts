import { useEffect } from "react";
import { useCloseMenu } from "./MenuContext";

/** Closes the menu once its `record` is gone, for example because the channel was deleted. */
export function useCloseMenuWithout(record: object | undefined): void {
  const close = useCloseMenu();
  useEffect(() => {
    if (!record) close();
  });
}
