import type { ComponentProps } from "react";
import type { SearchValues } from "./Router";
import { useRouter } from "./RouterProvider";

export interface LinkProps extends Omit<ComponentProps<"a">, "href"> {
  /** A path of the app. */
  to: string;
  search?: SearchValues;
}

/**
 * An in-app link. It preloads the target page on hover and focus. It isn't draggable, because the browser would begin to
 * drag it, instead of opening the page, if the pointer moves by a few pixels during the press.
 */
export function Link({ to, search, ...rest }: LinkProps) {
  const router = useRouter();
  const href = search ? router.resolveTo({ to, search }).href : to;
  const handleIntent = () => void router.preload(href);

  return (
    <a
      data-router-link="true"
      draggable={false}
      onPointerEnter={handleIntent}
      onFocus={handleIntent}
      {...rest}
      href={href}
    />
  );
}
