/** Navigating to these would run or show a stranger's content as this page. Apps' own schemes are fine. */
const UNSAFE_PROTOCOLS = ["javascript:", "vbscript:", "data:", "blob:", "file:", "about:"];

/** May an application send people here who have allowed it something? */
export const mayRedirectTo = ({ protocol }: URL): boolean => !UNSAFE_PROTOCOLS.includes(protocol);
