import { t } from "@lingui/core/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { formatNumber } from "@/core/util/formatNumber";
import styles from "./Premium.module.css";

type Cell = boolean | number | string;

function renderCell(value: Cell): ReactNode {
  if (typeof value === "boolean")
    return value ? <CheckIcon size={18} weight="bold" role="img" aria-label={t`Included`} /> : "—";
  return typeof value === "number" ? formatNumber(value) : value;
}

export const FeatureComparisonTable = observer(function FeatureComparisonTable() {
  const rows: [feature: string, free: Cell, orvanite: Cell][] = [
    [t`Custom 4-digit username tag`, false, true],
    [t`Per-community profiles`, false, true],
    [t`Profile badge`, false, true],
    [t`Custom video backgrounds`, 1, 15],
    [t`Custom entrance sounds`, false, true],
    [t`Custom notification sounds`, false, true],
    [t`Communities`, 100, 200],
    [t`Message character limit`, 2000, 4000],
    [t`Bookmarked messages`, 50, 300],
    [t`Bio character limit`, 160, 320],
    [t`File upload size`, t`25 MB`, t`500 MB`],
    [t`Saved media`, 50, 500],
    [t`Use animated emojis`, true, true],
    [t`Global emoji & sticker access`, false, true],
    [t`Video Quality`, t`720p/30fps`, t`Up to 4K/60fps`],
    [t`Animated avatars & banners`, false, true],
    [t`Early access to new features`, false, true],
  ];
  return (
    <table className={styles.table}>
      <thead>
        <tr>
          <th>{t`Feature`}</th>
          <th>{t({ message: "Free", comment: "the plan that costs nothing" })}</th>
          <th>{t`Orvanite`}</th>
        </tr>
      </thead>
      <tbody>
        {rows.map(([feature, free, orvanite]) => (
          <tr key={feature}>
            <th scope="row">{feature}</th>
            <td>{renderCell(free)}</td>
            <td>{renderCell(orvanite)}</td>
          </tr>
        ))}
      </tbody>
    </table>
  );
});
