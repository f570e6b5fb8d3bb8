import type { ReactNode } from "react";
import { isWebUrl } from "@/core/util/parseUrl";
import { followExternalLink } from "@/uikit/links/followExternalLink";

interface EmbedLinkProps {
  url?: string;
  className?: string;
  children: ReactNode;
}

/** A part of a preview that may lead somewhere. Previews are written by strangers: the way out asks first. */
export function EmbedLink({ url, className, children }: EmbedLinkProps) {
  if (!url || !isWebUrl(url)) return <span className={className}>{children}</span>;
  return (
    <a
      href={url}
      target="_blank"
      rel="noopener noreferrer"
      className={className}
      onClick={(event) => {
        event.preventDefault();
        followExternalLink(url);
      }}
    >
      {children}
    </a>
  );
}
