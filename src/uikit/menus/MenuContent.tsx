import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";

/** Calls a menu's render function only while it is shown, and again when a store that it reads changes. */
export const MenuContent = observer(function MenuContent({ render }: { render: () => ReactNode }) {
  return render();
});
