import type { ReactNode } from "react";
import { TransformComponent, TransformWrapper } from "react-zoom-pan-pinch";

const FILL = { position: "absolute", inset: 0, width: "100%", height: "100%" } as const;
const CENTERED = { width: "100%", height: "100%", alignItems: "center", justifyContent: "center" };

/** Pinch, double tap and pan. */
export function MediaModalMobileViewer({ children }: { children: ReactNode }) {
  return (
    <TransformWrapper
      minScale={1}
      maxScale={5}
      centerZoomedOut
      wheel={{ step: 0.1 }}
      pinch={{ step: 5 }}
      doubleClick={{ step: 0.7, mode: "toggle" }}
    >
      <TransformComponent wrapperStyle={FILL} contentStyle={CENTERED}>
        {children}
      </TransformComponent>
    </TransformWrapper>
  );
}
