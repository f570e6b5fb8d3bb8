import type { IconProps } from "@phosphor-icons/react";

/** A text channel's hash sign with a warning triangle in its corner, which the icon set doesn't have. */
export const RestrictedChannelIcon = ({ size, weight: _, ...rest }: IconProps) => (
  <svg
    aria-hidden="true"
    {...rest}
    width={size}
    height={size}
    viewBox="0 0 256 256"
    stroke="currentColor"
    strokeLinecap="round"
  >
    <path fill="none" strokeWidth={24} d="M100 44 72 212m95-72-12 72M52 96h58M36 160h172" />
    <path fill="currentColor" strokeWidth={16} strokeLinejoin="round" d="m194 28 40 70h-80z" />
  </svg>
);
