import "./overlayRoot.css";

/** Modals, popouts, sheets and menus lie in here, each above those that opened before it. */
export const overlayRoot = document.createElement("div");
overlayRoot.className = "overlay-root";
document.body.append(overlayRoot);
