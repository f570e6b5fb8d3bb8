/** Returns a title for a GIF that has none: "…/view/happy-cat" and "…/happy-cat.gif" give "Happy Cat". */
export function gifTitleFromUrl(url: string): string {
  if (!url) return "";
  const slug = /\/view\/([^?]+)/.exec(url)?.[1] ?? url.slice(url.lastIndexOf("/") + 1).replace(/\.[^.]*$/, "");
  const words = slug.split("-").map((word) => word.charAt(0).toUpperCase() + word.slice(1));
  return words.join(" ") || "GIF";
}
