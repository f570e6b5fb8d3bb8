import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useMemo } from "react";
import { encode } from "uqr";
import styles from "./Factors.module.css";

/** Black on white in every theme, as scanners expect. */
export const QRCode = observer(function QRCode({ data }: { data: string }) {
  const { size, path } = useMemo(() => {
    const code = encode(data, { ecc: "M", border: 0 });
    const squares = code.data.flatMap((row, y) => row.map((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : "")));
    return { size: code.size, path: squares.join("") };
  }, [data]);
  return (
    <svg role="img" aria-label={t`QR code`} viewBox={`0 0 ${size} ${size}`} className={styles.qr}>
      <path d={path} />
    </svg>
  );
});
