import type { Plugin } from "vite";

const DIRECTED = "(\\w+(Left|Right)|SignIn|SignOut|ShareFat)";

export const isDirectedIcon = (name: string) => new RegExp(`^${DIRECTED}$`).test(name);

/**
 * Marks the icons that point along the line of reading, such as an arrow back, so that the style sheet can turn them where
 * people read from right to left.
 */
export const directedIcons = (): Plugin => ({
  name: "directed-icons",
  transform: {
    filter: { id: new RegExp(`@phosphor-icons/react/dist/csr/${DIRECTED}\\.es\\.js`) },
    handler(code, id) {
      const marked = code.replace(/weights: \w+(?= \})/, '$&, "data-directed": ""');
      if (marked === code) this.error(`${id} is drawn in another way than expected.`);
      return { code: marked, map: null };
    },
  },
});
