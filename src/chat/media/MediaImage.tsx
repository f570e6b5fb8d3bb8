import { type ComponentProps, useLayoutEffect, useRef } from "react";
import { thumbHashToDataURL } from "thumbhash";
import { classes } from "@/uikit/styles/classes";
import styles from "./MediaImage.module.css";

interface MediaImageProps extends Omit<ComponentProps<"img">, "placeholder"> {
  src: string;
  alt: string;
  /** A few bytes in Base64 that tell its colours. */
  placeholder?: string;
}

const pictures = new Map<string, string | null>();
const MAX_PICTURES = 500;

function drawPlaceholder(hash: string): string | null {
  let picture = pictures.get(hash);
  if (picture === undefined) {
    try {
      picture = thumbHashToDataURL(Uint8Array.from(atob(hash), (character) => character.charCodeAt(0)));
    } catch {
      picture = null;
    }
    if (pictures.size >= MAX_PICTURES) pictures.clear();
    pictures.set(hash, picture);
  }
  return picture;
}

/** A picture that shows its colours until it is there. Its box has its size from the start. */
export function MediaImage({ alt, placeholder, className, ...rest }: MediaImageProps) {
  const image = useRef<HTMLImageElement>(null);
  // What the browser has at hand needs no stand-in, not even for one frame.
  useLayoutEffect(() => {
    const { current } = image;
    if (!current || current.complete || !placeholder) return;
    const picture = drawPlaceholder(placeholder);
    if (picture) current.style.backgroundImage = `url(${picture})`;
  }, [placeholder]);
  return (
    <img
      loading="lazy"
      decoding="async"
      draggable={false}
      alt={alt}
      {...rest}
      ref={image}
      className={classes(styles.image, className)}
      onLoad={(event) => event.currentTarget.style.removeProperty("background-image")}
    />
  );
}
