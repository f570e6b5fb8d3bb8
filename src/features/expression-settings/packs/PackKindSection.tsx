import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Pack } from "@/core/wire/expressions";
import type { PackSection } from "@/stores/expressions/management/packActions";
import { Button } from "@/uikit/buttons/Button";
import styles from "../ExpressionSettings.module.css";
import { PackCard } from "./PackCard";
import { openPackForm } from "./packDialogs";

const formatPackLimit = (limit: number) => (Number.isFinite(limit) ? String(limit) : t`Unlimited`);

interface PackKindSectionProps {
  section: PackSection;
  /** Fetches the packs again. */
  onChange: () => Promise<void>;
}

/** The packs of one kind that the user has installed, and those that they have created. */
export const PackKindSection = observer(function PackKindSection({ section, onChange }: PackKindSectionProps) {
  const { type, installed, installed_limit, created, created_limit } = section;
  const renderPacks = (packs: Pack[], isOwn: boolean, emptyText: string) =>
    packs.length === 0 ? (
      <p className={styles.note}>{emptyText}</p>
    ) : (
      <ul className={styles.rows}>
        {packs.map((pack) => (
          <PackCard key={pack.id} pack={pack} isOwn={isOwn} onChange={onChange} />
        ))}
      </ul>
    );

  return (
    <section className={styles.page}>
      <div className={styles.toolbar}>
        <h3 className={styles.heading}>{type === "emoji" ? t`Emoji packs` : t`Sticker packs`}</h3>
        <Button small fitContent onClick={() => void openPackForm({ type, onSuccess: onChange })}>
          {type === "emoji" ? t`Create Emoji Pack` : t`Create Sticker Pack`}
        </Button>
      </div>
      <div>
        <h4
          className={styles.description}
        >{t`Installed ${{ count: installed.length }} / ${{ limit: formatPackLimit(installed_limit) }}`}</h4>
        {renderPacks(installed, false, t`No installed packs yet.`)}
      </div>
      <div>
        <h4
          className={styles.description}
        >{t`Created ${{ count: created.length }} / ${{ limit: formatPackLimit(created_limit) }}`}</h4>
        {renderPacks(created, true, t`You haven't created any packs yet.`)}
      </div>
    </section>
  );
});
