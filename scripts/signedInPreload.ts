import type { Plugin } from "vite";

/**
 * Whoever is signed in needs the app's own file as much as the first one. The page asks for both at once, instead of
 * learning of the second from the first.
 */
export const signedInPreload = (): Plugin => ({
  name: "signed-in-preload",
  apply: "build",
  transformIndexHtml: {
    order: "post",
    handler(_html, { bundle = {}, chunk: entry }) {
      const signedIn = Object.values(bundle).find(
        (file) => file.type === "chunk" && file.facadeModuleId?.endsWith("/src/app/signedIn.ts"),
      );
      if (signedIn?.type !== "chunk" || !entry) return;
      const scripts = [signedIn.fileName, ...signedIn.imports].filter(
        (name) => name !== entry.fileName && !entry.imports.includes(name),
      );
      const links = [
        ...scripts.map((name) => ({ rel: "modulepreload", href: `/${name}` })),
        ...[...(signedIn.viteMetadata?.importedCss ?? [])].map((name) => ({
          rel: "preload",
          as: "style",
          crossOrigin: "",
          href: `/${name}`,
        })),
      ];
      const children = `try {
  if (localStorage.getItem("token"))
    for (const link of ${JSON.stringify(links)}) document.head.append(Object.assign(document.createElement("link"), link));
} catch {}`;
      return [{ tag: "script", children, injectTo: "head-prepend" }];
    },
  },
});
