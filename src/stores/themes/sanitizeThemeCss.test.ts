import { expect, test } from "vitest";
import { sanitizeThemeCss } from "./sanitizeThemeCss";

const sanitize = (css: string) => sanitizeThemeCss(css, "https://app.example/media");

test.each([
  [`input[value^="hun"]{background:url(https://spy.example/hun)}`, `input[none^="hun"]{background:none}`],
  [`a{b:URL( "//spy.example" )}`, "a{b:none}"],
  ["a{b:url(/relative)}", "a{b:none}"],
  [String.raw`a{b:\75r\l(//spy.example)}`, "a{b:none}"],
  ["a{b:\\000075\r\nrl(//spy.example)}", "a{b:none}"],
  [String.raw`a{b:ur\6\63(x)}`, String.raw`a{b:ur\6 c(x)}`],
  ["a{b:url(//spy.example", "a{b:none"],
  [`@import url("https://f.example/?w=4;7");a{b:c}`, " a{b:c}"],
  [String.raw`@\69mport "//spy.example";a{b:u@import;rl(x)}`, " a{b:u rl(x)}"],
  [`a{--x:"//spy.example";b:-webkit-image-set(var(--x) 1x)}`, `a{--x:"//spy.example";b:-webkit-none(var(--x) 1x)}`],
  [`a{b:url("data:image/png,"),url(//spy.example)}`, `a{b:url("data:image/png,"),none}`],
  [`a{filter:url("data:text/xml,<?xml-stylesheet href='//spy.example'?><a>#f")}`, "a{filter:none}"],
  ["a{mask:url(data:image/svg+xml;base64,AAAA#f)}", "a{mask:none}"],
  ["a{b:url(https://app.example/media/external/sig/spy.example)}", "a{b:none}"],
  ["a{b:url(https://app.example/media/icons/../external/x)}", "a{b:none}"],
  [`a{b:url("https://app.example/media/a)/../external/x")}`, `a{b:none/../external/x")}`],
  [`a{b:url("https://app.example/media/a')/../external/x")}`, `a{b:none/../external/x")}`],
  ["a{b:url(https://app.example.spy.example/media/a.png)}", "a{b:none}"],
])("a theme can't load files from elsewhere: %j", (css, safe) => {
  expect(sanitize(css).css).toBe(safe);
});

test.each([String.raw`:has([ \76 ALUE$="a"]) img{}`, "[/**/value=a]{}", "[*|value=a]{}", "a{--x:attr(value)}"])(
  "a theme can't match what the user types: %j",
  (css) => expect(sanitize(css).css).not.toMatch(/value|\\/i),
);

test("a theme without foreign files stays unchanged", () => {
  const css = String.raw`:root{--a-value:#123;background-image:url("https://app.example/media/icons/1/ab.webp?size=64")}
    .md\:x{filter:url(#blur);mask:url(data:image/png;base64,AAAA)}`;
  expect(sanitize(css)).toEqual({ css, hasForeignFiles: false });
});
