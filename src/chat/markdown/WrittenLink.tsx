import type { ComponentProps, MouseEvent } from "react";
import { followLink, isTrustedSite } from "@/open/links";

/**
 * A link that a user wrote. The browser never follows it by itself, not even if a mention or a spoiler inside handles
 * the click: `followLink` asks the user before they leave the app.
 */
export function WrittenLink({ url, ...rest }: { url: string } & Omit<ComponentProps<"a">, "href">) {
  function handleClick(event: MouseEvent) {
    event.stopPropagation();
    followLink(url, rest.children === url);
  }

  function handleAuxClick(event: MouseEvent) {
    // The middle button opens a page in the background. For a trusted site, the browser may do that without a question.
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
