import "./overlayRoot.css";

/** The portal container of modals, popouts and sheets; later ones stack above earlier ones. */
export const overlayRoot = document.createElement("div");
overlayRoot.className = "overlay-root";
document.body.append(overlayRoot);
