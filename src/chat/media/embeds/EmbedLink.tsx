import type { ReactNode } from "react";
import { WrittenLink } from "@/chat/markdown/WrittenLink";
import { isWebUrl } from "@/core/util/parseUrl";

interface EmbedLinkProps {
  url?: string;
  className?: string;
  children: ReactNode;
}

/** A part of an embed, drawn as a link if it has a web address. */
export function EmbedLink({ url, className, children }: EmbedLinkProps) {
  if (!url || !isWebUrl(url)) return <span className={className}>{children}</span>;
  return (
    <WrittenLink url={url} className={className}>
      {children}
    </WrittenLink>
  );
}
