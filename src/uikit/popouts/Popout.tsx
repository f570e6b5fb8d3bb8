import {
  type AriaAttributes,
  cloneElement,
  type KeyboardEventHandler,
  type MouseEventHandler,
  type PointerEventHandler,
  type ReactElement,
  type Ref,
  use,
  useEffect,
  useEffectEvent,
  useId,
  useRef,
  useState,
} from "react";
import { useMergedRefs } from "../hooks/useMergedRefs";
import { Tooltip } from "../tooltip/Tooltip";
import type { TooltipLook } from "../tooltip/TooltipStore";
import { ComponentDispatch, type ComponentEvents } from "../util/ComponentDispatch";
import { PopoutContext } from "./PopoutContext";
import { type PopoutEntry, type PopoutOptions, PopoutStore } from "./PopoutStore";

const HOVER_CLOSE_MS = 300;

interface TriggerProps extends AriaAttributes {
  ref?: Ref<HTMLElement>;
  onClick?: MouseEventHandler;
  onKeyDown?: KeyboardEventHandler;
  onPointerEnter?: PointerEventHandler;
  onPointerLeave?: PointerEventHandler;
}

interface PopoutProps extends PopoutOptions {
  /** Draws the panel's content. */
  render: PopoutEntry["render"];
  /** A fixed key, for `PopoutStore.isOpen` and `close`. */
  uniqueId?: string;
  /** A `ComponentDispatch` event that toggles the popout. */
  subscribeTo?: keyof ComponentEvents;
  /** Opens the popout on hover, once the pointer has been over the trigger for this many milliseconds. */
  hoverDelay?: number;
  hoverCloseDelay?: number;
  tooltip?: TooltipLook["text"];
  tooltipPosition?: TooltipLook["position"];
  /** The trigger: the one element that opens the popout. */
  children: ReactElement<TriggerProps>;
}

/** Opens a panel beside its child. If the child is inside another popout, that one stays open. */
export function Popout({
  render,
  uniqueId,
  subscribeTo,
  hoverDelay,
  hoverCloseDelay = HOVER_CLOSE_MS,
  tooltip,
  tooltipPosition,
  children,
  ...options
}: PopoutProps) {
  const ownId = useId();
  const key = uniqueId ?? ownId;
  const parentKey = use(PopoutContext);
  const trigger = useRef<HTMLElement>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [isOpen, setIsOpen] = useState(false);
  const { props } = children;
  const ref = useMergedRefs(trigger, props.ref);
  const latest = useRef(options);
  latest.current = options;
  const opensOnHover = hoverDelay !== undefined;

  function toggle() {
    if (PopoutStore.isOpen(key)) PopoutStore.requestClose(key);
    else open();
  }

  function open() {
    if (!trigger.current || PopoutStore.isOpen(key)) return;
    setIsOpen(true);
    PopoutStore.open(
      {
        ...options,
        ...(opensOnHover && {
          disableBackdrop: true,
          onContentMouseEnter: () => clearTimeout(timer.current),
          onContentMouseLeave: closeSoon,
        }),
        key,
        render,
        target: trigger.current,
        onCloseRequest: (pressed) => latest.current.onCloseRequest?.(pressed) ?? true,
        onClose() {
          setIsOpen(false);
          latest.current.onClose?.();
        },
      },
      parentKey,
    );
  }

  function closeSoon() {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => {
      if (!PopoutStore.hasDependents(key)) PopoutStore.close(key);
    }, hoverCloseDelay);
  }

  const handleEvent = useEffectEvent(toggle);
  useEffect(
    () => (subscribeTo ? ComponentDispatch.subscribe(subscribeTo, () => handleEvent()) : undefined),
    [subscribeTo],
  );
  // Updates the panel's content when the parent passes another `render`.
  useEffect(() => {
    if (isOpen) PopoutStore.update(key, render);
  }, [isOpen, key, render]);
  useEffect(
    () => () => {
      clearTimeout(timer.current);
      PopoutStore.close(key);
    },
    [key],
  );

  const child = cloneElement(children, {
    ref,
    "aria-haspopup": "dialog",
    "aria-expanded": isOpen,
    "aria-controls": isOpen ? key : undefined,
    onClick(event) {
      event.stopPropagation();
      toggle();
      props.onClick?.(event);
    },
    onKeyDown(event) {
      // For buttons and links, the browser turns these keys into clicks.
      const isPressed = event.target === event.currentTarget && (event.key === "Enter" || event.key === " ");
      if (isPressed && !trigger.current?.matches("button, a, summary")) {
        event.preventDefault();
        toggle();
      }
      props.onKeyDown?.(event);
    },
    ...(opensOnHover && {
      onPointerEnter(event) {
        clearTimeout(timer.current);
        timer.current = setTimeout(open, hoverDelay);
        props.onPointerEnter?.(event);
      },
      onPointerLeave(event) {
        closeSoon();
        props.onPointerLeave?.(event);
      },
    }),
  });
  if (!tooltip) return child;
  return (
    <Tooltip text={tooltip} position={tooltipPosition}>
      {child}
    </Tooltip>
  );
}
