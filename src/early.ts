// Runs before anything is painted: it imports nothing, and the page waits for it. Strict content security policies allow
// no script within the page itself.
{
  const root = document.documentElement;
  const read = (key: string) => {
    try {
      return localStorage.getItem(key);
    } catch {
      return null;
    }
  };

  // What a signed-in user needs comes in parallel with the entry, which would ask for it later.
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
  // Until the user's own settings have loaded, which the sign-in form doesn't wait for.
  root.classList.toggle("reduced-motion", matchMedia("(prefers-reduced-motion: reduce)").matches);
  const locale = read("locale");
  if (locale) root.lang = locale;
  if (locale === "ar" || locale === "he") root.dir = "rtl";

  // Where not even the program itself arrives or runs, nobody else can say so.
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
