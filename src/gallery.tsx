// Shows all controls of the kit, for developers and browser tests: /gallery.html?theme=coal&dir=rtl.
import "./uikit/styles/base.css";
import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { useState } from "react";
import { createRoot } from "react-dom/client";
import { AppOverlays } from "./app/layouts/AppOverlays";
import { followKeyboardMode } from "./app/services/keyboardMode";
import { followPhoneLayout } from "./app/services/phoneLayout";
import { initI18n } from "./core/i18n/i18n";
import { ComponentGalleryTab } from "./features/developer/gallery/ComponentGalleryTab";
import styles from "./gallery.module.css";
import { SegmentedTabs } from "./uikit/layout/SegmentedTabs";
import { loadDeferred } from "./uikit/util/deferred";

const THEMES = ["dark", "coal", "light"].map((id) => ({ id, label: id }));
const DIRECTIONS = [
  { id: "ltr", label: "left to right" },
  { id: "rtl", label: "right to left" },
];

function GalleryPage() {
  const [look, setLook] = useState(() => ({
    theme: "dark",
    dir: "ltr",
    ...Object.fromEntries(new URLSearchParams(location.search)),
  }));
  document.documentElement.className = `theme-${look.theme}`;
  document.dir = look.dir;

  return (
    <main className={styles.page}>
      <div className={styles.column}>
        <h1>Controls</h1>
        <div className={styles.bar}>
          <SegmentedTabs
            ariaLabel="Theme"
            tabs={THEMES}
            selectedTab={look.theme}
            onTabChange={(theme) => setLook({ ...look, theme })}
          />
          <SegmentedTabs
            ariaLabel="Direction"
            tabs={DIRECTIONS}
            selectedTab={look.dir}
            onTabChange={(dir) => setLook({ ...look, dir })}
          />
        </div>
        <h2>UI Kit</h2>
        <ComponentGalleryTab />
      </div>
    </main>
  );
}

await initI18n();
// The app loads these parts after its first paint.
await loadDeferred();
followKeyboardMode();
followPhoneLayout();
createRoot(document.getElementById("root")!).render(
  <I18nProvider i18n={i18n}>
    <GalleryPage />
    <AppOverlays />
  </I18nProvider>,
);
