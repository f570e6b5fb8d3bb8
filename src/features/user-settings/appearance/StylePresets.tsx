import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { type AccessibilitySettings, AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { Button } from "@/uikit/buttons/Button";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import styles from "./StylePresets.module.css";

type Gradient = AccessibilitySettings["themeGradientStyle"];
type Motion = AccessibilitySettings["buttonMotionStyle"];

/** The background gradient and the button motion, chosen together as a preset or one by one. */
export const StylePresets = observer(function StylePresets() {
  const { themeGradientStyle, buttonMotionStyle } = AccessibilityStore;
  const presets: { gradient: Gradient; motion: Motion; label: string; description: string }[] = [
    {
      gradient: "default",
      motion: "default",
      label: t`Studio`,
      description: t`Default gradients with classic controls`,
    },
    { gradient: "aurora", motion: "snappy", label: t`Neon`, description: t`Aurora background with snappy controls` },
    { gradient: "midnight", motion: "soft", label: t`Cinema`, description: t`Midnight palette with soft controls` },
    { gradient: "sunset", motion: "static", label: t`Sunwave`, description: t`Sunset colors with static controls` },
    { gradient: "ocean", motion: "soft", label: t`Deep Sea`, description: t`Ocean tones with smooth controls` },
  ];
  const gradients: { id: Gradient; label: string; description: string }[] = [
    { id: "default", label: t`Default`, description: t`Balanced neutral background` },
    { id: "aurora", label: t`Aurora`, description: t`Emerald and violet glow` },
    { id: "sunset", label: t`Sunset`, description: t`Warm orange and rose lighting` },
    { id: "ocean", label: t`Ocean`, description: t`Cool cyan and deep blue blend` },
    { id: "midnight", label: t`Midnight`, description: t`Dark violet cinematic look` },
  ];
  const motions: { id: Motion; label: string; description: string }[] = [
    { id: "default", label: t`Default`, description: t`Standard press behavior` },
    { id: "soft", label: t`Soft`, description: t`Smooth, gentle click feedback` },
    { id: "snappy", label: t`Snappy`, description: t`Fast and punchy button response` },
    { id: "static", label: t`Static`, description: t`No movement on click` },
  ];

  return (
    <>
      <div className={styles.presets}>
        {presets.map(({ gradient, motion, label, description }) => (
          <button
            key={label}
            type="button"
            className={styles.preset}
            aria-pressed={gradient === themeGradientStyle && motion === buttonMotionStyle}
            onClick={() =>
              AccessibilityStore.updateSettings({ themeGradientStyle: gradient, buttonMotionStyle: motion })
            }
          >
            <span className={styles.swatch} data-theme-gradient-style={gradient} />
            <span className={styles.label}>{label}</span>
            <span className={styles.description}>{description}</span>
          </button>
        ))}
      </div>
      <SettingsTabSubsection
        title={t`Background gradient`}
        description={gradients.find(({ id }) => id === themeGradientStyle)?.description}
      >
        <div className={styles.choices}>
          {gradients.map(({ id, label }) => (
            <Button
              key={id}
              compact
              variant={id === themeGradientStyle ? "primary" : "secondary"}
              aria-pressed={id === themeGradientStyle}
              onClick={() => AccessibilityStore.updateSettings({ themeGradientStyle: id })}
            >
              {label}
            </Button>
          ))}
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection
        title={t`Button behavior`}
        description={motions.find(({ id }) => id === buttonMotionStyle)?.description}
      >
        <div className={styles.choices}>
          {motions.map(({ id, label }) => (
            <Button
              key={id}
              compact
              variant={id === buttonMotionStyle ? "primary" : "secondary"}
              aria-pressed={id === buttonMotionStyle}
              onClick={() => AccessibilityStore.updateSettings({ buttonMotionStyle: id })}
            >
              {label}
            </Button>
          ))}
        </div>
      </SettingsTabSubsection>
    </>
  );
});
