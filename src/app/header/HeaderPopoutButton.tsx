import { observer } from "mobx-react-lite";
import type { ComponentProps } from "react";
import { useEffect, useEffectEvent, useRef } from "react";
import { ChannelHeaderIcon } from "@/uikit/buttons/ChannelHeaderIcon";
import type { PopoutOptions } from "@/uikit/popouts/PopoutStore";
import { PopoutStore } from "@/uikit/popouts/PopoutStore";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";

interface HeaderPopoutButtonProps extends ComponentProps<typeof ChannelHeaderIcon> {
  popoutKey: string;
  /** An event that also toggles the popout. */
  subscribeTo: "CHANNEL_PINS_OPEN" | "INBOX_OPEN";
  toggle: (target: Element, options: PopoutOptions & { key: string }) => unknown;
}

/** A header button that toggles a popout below itself. The popout closes when the button unmounts. */
export const HeaderPopoutButton = observer(function HeaderPopoutButton(props: HeaderPopoutButtonProps) {
  const { popoutKey, subscribeTo, toggle, ...button } = props;
  const ref = useRef<HTMLButtonElement>(null);
  const isOpen = PopoutStore.isOpen(popoutKey);
  const onClick = () =>
    ref.current && toggle(ref.current, { key: popoutKey, position: "bottom-end", ariaLabel: button.label });
  const handleEvent = useEffectEvent(onClick);
  useEffect(() => ComponentDispatch.subscribe(subscribeTo, () => handleEvent()), [subscribeTo]);
  useEffect(() => () => PopoutStore.close(popoutKey), [popoutKey]);
  return (
    <ChannelHeaderIcon
      {...button}
      ref={ref}
      isSelected={isOpen}
      aria-haspopup="dialog"
      aria-expanded={isOpen}
      onClick={onClick}
    />
  );
});
