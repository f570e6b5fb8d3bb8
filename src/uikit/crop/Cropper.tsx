import { useLingui } from "@lingui/react/macro";
import { type CSSProperties, type KeyboardEvent, type PointerEvent, useEffect, useRef } from "react";
import { classes } from "../styles/classes";
import styles from "./Cropper.module.css";
import type { CropAssetConfig } from "./cropAssets";
import { type Crop, getFrame, type Size, turnSize } from "./cropGeometry";

const KEY_STEP = 10;
const KEY_MOVES: Record<string, [number, number]> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};

interface CropperProps {
  imageUrl: string;
  /** The picture's size. Null until the picture has loaded. */
  picture: Size | null;
  crop: Crop;
  config: CropAssetConfig;
  onLoad: (image: HTMLImageElement) => void;
  /** Called if the file isn't a picture. */
  onError: () => void;
  onChange: (change: (crop: Crop) => Crop) => void;
}

/** Shows the picture behind the crop frame. Pointer and arrow keys move the picture, wheel and pinch zoom it. */
export function Cropper({ imageUrl, picture, crop, config, onLoad, onError, onChange }: CropperProps) {
  const { t } = useLingui();
  const area = useRef<HTMLDivElement>(null);
  const frameElement = useRef<HTMLDivElement>(null);
  const pointers = useRef(new Map<number, { x: number; y: number }>());
  const frame = picture && getFrame(picture, crop, config);
  const turned = picture && turnSize(picture, crop.rotation);

  // Not `onWheel`: React's wheel listeners are passive, so they can't keep the dialog from scrolling.
  useEffect(() => {
    const element = area.current!;
    function handleWheel(event: WheelEvent) {
      event.preventDefault();
      const factor = Math.exp(-event.deltaY * (event.ctrlKey ? 0.01 : 0.002));
      onChange((crop) => ({ ...crop, zoom: crop.zoom * factor }));
    }
    element.addEventListener("wheel", handleWheel, { passive: false });
    return () => element.removeEventListener("wheel", handleWheel);
  }, [onChange]);

  function move(screenX: number, screenY: number, zoomFactor = 1) {
    if (!frame || !frameElement.current) return;
    const scale = frame.width / frameElement.current.offsetWidth;
    onChange((crop) => ({
      ...crop,
      x: crop.x + screenX * scale,
      y: crop.y + screenY * scale,
      zoom: crop.zoom * zoomFactor,
    }));
  }

  function handlePointerDown(event: PointerEvent) {
    if (event.button !== 0) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    pointers.current.set(event.pointerId, { x: event.clientX, y: event.clientY });
  }

  function handlePointerMove({ pointerId, clientX: x, clientY: y }: PointerEvent) {
    const last = pointers.current.get(pointerId);
    if (!last) return;
    pointers.current.set(pointerId, { x, y });
    const other = [...pointers.current].find(([id]) => id !== pointerId)?.[1];
    const pinch = other
      ? Math.hypot(x - other.x, y - other.y) / (Math.hypot(last.x - other.x, last.y - other.y) || 1)
      : 1;
    move((x - last.x) / pointers.current.size, (y - last.y) / pointers.current.size, pinch);
  }

  function handleKeyDown(event: KeyboardEvent) {
    const direction = KEY_MOVES[event.key];
    if (!direction) return;
    event.preventDefault();
    move(direction[0] * KEY_STEP, direction[1] * KEY_STEP);
  }

  // The size on the screen of one pixel of the picture, which is fitted into the area and then zoomed.
  const pixel = turned && `calc(min(100cqw / ${turned.width}, 100cqh / ${turned.height}) * ${crop.zoom})`;
  const length = (pixels: number) => `calc(var(--pixel) * ${pixels})`;
  return (
    <div
      ref={area}
      role="application"
      aria-label={t`Picture position`}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys move the picture
      tabIndex={0}
      className={styles.area}
      style={{ "--pixel": pixel } as CSSProperties}
      onPointerDown={handlePointerDown}
      onPointerMove={handlePointerMove}
      onLostPointerCapture={({ pointerId }) => pointers.current.delete(pointerId)}
      onKeyDown={handleKeyDown}
    >
      <img
        src={imageUrl}
        alt={t`crop`}
        crossOrigin="anonymous"
        draggable={false}
        className={styles.picture}
        style={
          picture
            ? {
                width: length(picture.width),
                transform: `translate(${length(crop.x)}, ${length(crop.y)}) rotate(${crop.rotation}deg)`,
              }
            : { opacity: 0 }
        }
        onLoad={(event) => onLoad(event.currentTarget)}
        onError={onError}
      />
      {frame && (
        <div
          ref={frameElement}
          className={classes(styles.frame, config.cropShape === "round" && styles.round)}
          style={{ width: length(frame.width), height: length(frame.height) }}
        />
      )}
    </div>
  );
}
