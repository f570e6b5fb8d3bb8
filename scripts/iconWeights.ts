import type { Plugin } from "vite";

const UNUSED = "thin|light|duotone";

/** Every icon comes in six weights. The design knows three, and the others would be half of what icons cost. */
export const iconWeights = (): Plugin => ({
  name: "icon-weights",
  apply: "build",
  transform(code, id) {
    if (id.includes("/@phosphor-icons/react/dist/defs/")) {
      return { code: code.replace(new RegExp(`^  \\[\\n    "(${UNUSED})",.*?^  \\],?\\n`, "gms"), ""), map: null };
    }
    if (id.includes("/src/") && new RegExp(`weight="(${UNUSED})"`).test(code)) {
      this.error(`Icons are regular, bold or filled; no other weight is built in.`);
    }
  },
});
