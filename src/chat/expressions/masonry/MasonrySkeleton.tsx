import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { VisuallyHidden } from "@/uikit/layout/VisuallyHidden";
import styles from "./Masonry.module.css";
import { MasonryGrid } from "./MasonryGrid";

const ASPECT_RATIOS = [1.33, 1, 0.75, 1.5, 1.78, 1];
const BLOCKS = Array.from({ length: 12 }, (_, index) => ({
  id: `skeleton-${index}`,
  width: ASPECT_RATIOS[index % ASPECT_RATIOS.length],
  height: 1,
}));

export const MasonrySkeleton = observer(function MasonrySkeleton() {
  return (
    <MasonryGrid items={BLOCKS} minColumns={2} renderItem={() => <div className={styles.skeleton} />}>
      <VisuallyHidden>{t`Loading`}</VisuallyHidden>
    </MasonryGrid>
  );
});
