import { type ReactNode, useRef } from "react";
import { TransformComponent, TransformWrapper } from "react-zoom-pan-pinch";

const FILL = { position: "absolute", inset: 0, width: "100%", height: "100%" } as const;
const CENTERED = { width: "100%", height: "100%", alignItems: "center", justifyContent: "center" };
/** The library takes two touches within this time for a double tap. */
const DOUBLE_TAP_MS = 200;

/** Pinch, double tap and pan. */
export function MediaModalMobileViewer({ children }: { children: ReactNode }) {
  const touches = useRef([0, 0]);
  return (
    <TransformWrapper
      minScale={1}
      maxScale={5}
      centerZoomedOut
      wheel={{ step: 0.1 }}
      pinch={{ step: 5 }}
      doubleClick={{ step: 0.7, mode: "toggle" }}
      // After a tap browsers send a mouse press too, which would end the zoom that a double tap has begun.
      panning={{ allowLeftClickPan: !matchMedia("(pointer: coarse)").matches }}
    >
      <TransformComponent
        wrapperStyle={FILL}
        contentStyle={CENTERED}
        wrapperProps={{
          onTouchStartCapture() {
            touches.current = [touches.current[1]!, Date.now()];
          },
          // Some browsers send a double click after a double tap, which would take the zoom back.
          onDoubleClickCapture(event) {
            const [first, second] = touches.current as [number, number];
            if (second && second - first < DOUBLE_TAP_MS) event.stopPropagation();
          },
        }}
      >
        {children}
      </TransformComponent>
    </TransformWrapper>
  );
}
