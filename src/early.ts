// This script runs before anything is painted. The page waits for it, so it imports nothing. It isn't inline, because
// strict content security policies forbid inline scripts.
{
  const root = document.documentElement;
  const read = (key: string) => {
    try {
      return localStorage.getItem(key);
    } catch {
      return null;
    }
  };

  // Loads the files for a signed-in user in parallel with the entry script, which would request them later.
  const { preload } = document.currentScript?.dataset ?? {};
  if (preload && read("token"))
    for (const link of JSON.parse(preload)) document.head.append(Object.assign(document.createElement("link"), link));

  // The theme and the language that this device showed last.
  const dark = matchMedia("(prefers-color-scheme: dark)");
  const showTheme = () => {
    const theme = read("theme") ?? (dark.matches ? "dark" : "light");
    root.classList.remove("theme-dark", "theme-coal", "theme-light");
    root.classList.add(`theme-${theme}`);
  };
  dark.addEventListener("change", showTheme);
  showTheme();
  // Applies until the user's own settings have loaded. The sign-in form shows earlier.
  root.classList.toggle("reduced-motion", matchMedia("(prefers-reduced-motion: reduce)").matches);
  const locale = read("locale");
  if (locale) root.lang = locale;
  if (locale === "ar" || locale === "he") root.dir = "rtl";

  // If the program itself fails to load or to run, only this script can tell the user.
  addEventListener(
    "error",
    () => {
      const app = document.getElementById("root");
      if (!app || app.hasChildNodes()) return;
      app.innerHTML = `<p style="display: grid; place-content: center; position: fixed; inset: 0; padding: 2rem; font-size: 1.25rem; text-align: center">Something went wrong and the app couldn't load. Please try refreshing the page.</p>`;
    },
    true,
  );
}
