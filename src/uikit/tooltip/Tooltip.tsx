import {
  cloneElement,
  type MouseEventHandler,
  type PointerEventHandler,
  type ReactElement,
  useEffect,
  useId,
  useRef,
} from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { ToastStore } from "../toasts/ToastStore";
import { type TooltipLook, TooltipStore } from "./TooltipStore";

const HOLD_MS = 500;
const CROSSING_MS = 100;
const TOAST_MS = 3000;

interface TriggerProps {
  "aria-label"?: string;
  "aria-disabled"?: boolean | "true" | "false";
  disabled?: boolean;
  children?: unknown;
  onPointerDown?: PointerEventHandler;
  onPointerEnter?: PointerEventHandler;
  onPointerLeave?: PointerEventHandler;
  onPointerCancel?: PointerEventHandler;
  onClick?: MouseEventHandler;
}

interface TooltipProps extends TooltipLook {
  /** How long the pointer has to rest on the trigger, in milliseconds. */
  delay?: number;
  /** Shows only while the trigger's text is cut off. */
  onlyWhenCut?: boolean;
  /** The trigger. If it contains no plain text, a string `text` also becomes its `aria-label`. */
  children: ReactElement<TriggerProps>;
}

/** Explains its child while the pointer rests on it. On phones, holding the child shows the text as a toast. */
export function Tooltip({ delay = 0, onlyWhenCut = false, children, ...look }: TooltipProps) {
  const id = useId();
  /** Unset until the pointer first enters the trigger. For most triggers, it never does. */
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const { props } = children;
  const { text } = look;
  const isEmpty = typeof text === "string" ? text.trim() === "" : !text;
  // To explain a disabled control, wrap it in an element that is the trigger.
  const isDisabled = props.disabled || props["aria-disabled"] === true || props["aria-disabled"] === "true";
  const latestLook = useRef(look);

  function hide() {
    clearTimeout(timer.current);
    TooltipStore.hide(id);
  }

  // Grace time for moving the pointer from the trigger to the bubble.
  function hideSoon() {
    clearTimeout(timer.current);
    timer.current = setTimeout(hide, CROSSING_MS);
  }

  // The trigger may unmount while it is hovered.
  useEffect(
    () => () => {
      if (timer.current === undefined) return;
      clearTimeout(timer.current);
      TooltipStore.hide(id);
    },
    [id],
  );

  // Updates a visible bubble. Hides it if its text becomes empty, because the trigger then has no handler that would.
  useEffect(() => {
    latestLook.current = look;
    if (timer.current === undefined) return;
    if (isEmpty || isDisabled) hide();
    else TooltipStore.update(id, look);
  });

  if (isEmpty) return children;
  return cloneElement(children, {
    "aria-label":
      props["aria-label"] ?? (typeof text === "string" && typeof props.children !== "string" ? text : undefined),
    onPointerEnter(event) {
      const anchor = event.currentTarget;
      const isNeeded = !onlyWhenCut || anchor.scrollWidth > anchor.clientWidth;
      if (event.pointerType !== "touch" && !isDisabled && isNeeded) {
        clearTimeout(timer.current);
        const hovering = look.isHoverable && {
          onPointerEnter: () => clearTimeout(timer.current),
          onPointerLeave: hideSoon,
        };
        timer.current = setTimeout(() => TooltipStore.show({ ...latestLook.current, ...hovering, id, anchor }), delay);
      }
      props.onPointerEnter?.(event);
    },
    onPointerLeave(event) {
      if (look.isHoverable) hideSoon();
      else hide();
      props.onPointerLeave?.(event);
    },
    onPointerDown(event) {
      hide();
      if (event.pointerType === "touch" && MobileLayoutStore.enabled && typeof text === "string") {
        timer.current = setTimeout(
          () => ToastStore.createToast({ type: "info", children: text, timeout: TOAST_MS }),
          HOLD_MS,
        );
      }
      props.onPointerDown?.(event);
    },
    onPointerCancel(event) {
      hide();
      props.onPointerCancel?.(event);
    },
    onClick(event) {
      hide();
      props.onClick?.(event);
    },
  });
}
