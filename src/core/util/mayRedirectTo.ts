/** Addresses that would run or show foreign content as if it were this page. Custom schemes of apps are allowed. */
const UNSAFE_PROTOCOLS = ["javascript:", "vbscript:", "data:", "blob:", "file:", "about:"];

/** Whether an application may redirect users to this address after they have authorized it. */
export const mayRedirectTo = ({ protocol }: URL): boolean => !UNSAFE_PROTOCOLS.includes(protocol);
