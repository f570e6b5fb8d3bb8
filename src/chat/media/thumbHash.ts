import { thumbHashToDataURL } from "thumbhash";

const pictures = new Map<string, string>();
const MAX_PICTURES = 500;

/** Returns a ThumbHash as a CSS image. Empty if there is none or it can't be decoded. */
export function getPlaceholderImage(hash: string | undefined): string {
  if (!hash) return "";
  let picture = pictures.get(hash);
  if (picture === undefined) {
    try {
      picture = `url(${thumbHashToDataURL(Uint8Array.from(atob(hash), (character) => character.charCodeAt(0)))})`;
    } catch {
      picture = "";
    }
    if (pictures.size >= MAX_PICTURES) pictures.clear();
    pictures.set(hash, picture);
  }
  return picture;
}
