import { type ComponentProps, useState } from "react";
import { MenuList } from "./MenuList";
import { focusFirstItem } from "./menuItems";

/** A menu embedded in a popout, sheet or page. It is one tab stop. */
export function InlineMenu(props: ComponentProps<"div">) {
  const [hasFocus, setHasFocus] = useState(false);
  return (
    <MenuList
      {...props}
      isInline
      tabIndex={hasFocus ? -1 : 0}
      onFocus={(event) => {
        setHasFocus(true);
        if (event.target === event.currentTarget) focusFirstItem(event.currentTarget);
      }}
      onBlur={() => setHasFocus(false)}
    />
  );
}
