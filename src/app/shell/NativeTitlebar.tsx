import { t } from "@lingui/core/macro";
import { CopySimpleIcon } from "@phosphor-icons/react/dist/csr/CopySimple";
import { MinusIcon } from "@phosphor-icons/react/dist/csr/Minus";
import { SquareIcon } from "@phosphor-icons/react/dist/csr/Square";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { getDesktopBridge, type PlatformKind } from "@/core/shell/NativeUtils";
import { refuseFocus } from "@/uikit/focus/fieldFocus";
import styles from "./NativeTitlebar.module.css";

/** The window controls on Windows and Linux, where the shell draws no frame. */
export const NativeTitlebar = observer(function NativeTitlebar({ platform }: { platform: PlatformKind }) {
  const bridge = getDesktopBridge();
  const [isMaximized, setIsMaximized] = useState(false);
  useEffect(() => bridge?.onWindowMaximizeChange?.(setIsMaximized), [bridge]);
  const toggleMaximized = () => bridge?.windowMaximize?.();

  return (
    <section aria-label="Nembra" className={styles.bar} data-platform={platform} onMouseDown={refuseFocus}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the maximize button does the same */}
      <div className={styles.title} onDoubleClick={toggleMaximized}>
        Nembra
      </div>
      <button type="button" aria-label={t`Minimize window`} onClick={() => bridge?.windowMinimize?.()}>
        <MinusIcon size={14} weight="bold" />
      </button>
      <button type="button" aria-label={isMaximized ? t`Restore window` : t`Maximize window`} onClick={toggleMaximized}>
        {isMaximized ? <CopySimpleIcon size={14} weight="bold" /> : <SquareIcon size={14} weight="bold" />}
      </button>
      <button
        type="button"
        className={styles.close}
        aria-label={t`Close window`}
        onClick={() => bridge?.windowClose?.()}
      >
        <XIcon size={14} weight="bold" />
      </button>
    </section>
  );
});
