/**
 * The policy that the README recommends for a release, with the further hosts of the local platform: the sites that it
 * frames, and those of the two captchas.
 */
export const PAGE_POLICY = Object.entries({
  "default-src": "'self'",
  "script-src": "'self' 'wasm-unsafe-eval' https://js.hcaptcha.com https://challenges.cloudflare.com",
  "style-src": "'self' 'unsafe-inline'",
  "img-src": "'self' data: blob:",
  "media-src": "'self' blob:",
  "connect-src": "'self'",
  "font-src": "'self' data:",
  "frame-src": "http://*.localhost:* https://*.hcaptcha.com https://challenges.cloudflare.com",
  "object-src": "'none'",
  "base-uri": "'none'",
  "frame-ancestors": "'none'",
})
  .map(([name, sources]) => `${name} ${sources}`)
  .join("; ");
