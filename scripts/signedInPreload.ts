import type { Plugin } from "vite";

/** For a signed-in user, preloads the signed-in chunk in parallel with the entry chunk. */
export const signedInPreload = (): Plugin => ({
  name: "signed-in-preload",
  apply: "build",
  transformIndexHtml: {
    order: "post",
    handler(html, { bundle = {}, chunk: entry }) {
      const signedIn = Object.values(bundle).find(
        (file) => file.type === "chunk" && file.moduleIds.some((id) => id.endsWith("/src/app/signedIn.ts")),
      );
      if (signedIn?.type !== "chunk" || !entry) return;
      const scripts = [signedIn.fileName, ...signedIn.imports].filter(
        (name) => name !== entry.fileName && !entry.imports.includes(name),
      );
      const styles = scripts.flatMap((name) => [...(bundle[name]?.viteMetadata?.importedCss ?? [])]);
      const links = [
        ...scripts.map((name) => ({ rel: "modulepreload", href: `/${name}` })),
        ...styles.map((name) => ({
          rel: "preload",
          as: "style",
          crossOrigin: "",
          href: `/${name}`,
        })),
      ];
      const script = `try {
  if (localStorage.getItem("token"))
    for (const link of ${JSON.stringify(links)}) document.head.append(Object.assign(document.createElement("link"), link));
} catch {}`;
      // After the charset, which must stand in the first 1,024 bytes, and before the styles, which block scripts.
      return html.replace("</title>", `</title>\n    <script>${script}</script>`);
    },
  },
});
