import type { ComponentProps, MouseEvent } from "react";
import { followLink, isTrustedSite } from "@/open/links";

/**
 * A link that somebody wrote. The browser never follows it by itself, as it would when a mention or a spoiler inside
 * takes the click: the way out of the app asks first.
 */
export function WrittenLink({ url, ...rest }: { url: string } & Omit<ComponentProps<"a">, "href">) {
  function handleClick(event: MouseEvent) {
    event.stopPropagation();
    followLink(url, rest.children === url);
  }

  function handleAuxClick(event: MouseEvent) {
    // The middle button opens a page in the background, which a trusted one may.
    if (event.button !== 1 || isTrustedSite(url)) return;
    event.preventDefault();
    followLink(url);
  }

  return (
    <a
      {...rest}
      href={url}
      target="_blank"
      rel="noopener noreferrer"
      onClickCapture={(event) => event.preventDefault()}
      onClick={handleClick}
      onAuxClickCapture={handleAuxClick}
    />
  );
}
