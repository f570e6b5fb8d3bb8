// biome-ignore-all lint/a11y/useSemanticElements: the rows of a virtual list are no table
// biome-ignore-all lint/a11y/useFocusableInteractive: the focus stays in the search field
import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { GuildIcon } from "@/avatars/GuildIcon";
import styles from "./ExpressionGrid.module.css";
import type { GridSection } from "./gridRows";

interface SectionHeaderProps {
  section: GridSection<unknown>;
  isCollapsed: boolean;
  onToggle: () => void;
}

export function SectionHeader({ section: { name, guild, icon: Icon }, isCollapsed, onToggle }: SectionHeaderProps) {
  return (
    <div role="row">
      <div role="rowheader">
        <button
          type="button"
          aria-label={name}
          aria-expanded={!isCollapsed}
          className={styles.section}
          onClick={onToggle}
        >
          {guild ? <GuildIcon guild={guild} size={16} /> : Icon && <Icon size={16} weight="fill" />}
          <span className={styles.sectionName}>{name}</span>
          <CaretDownIcon size={12} weight="bold" className={styles.caret} />
        </button>
      </div>
    </div>
  );
}
