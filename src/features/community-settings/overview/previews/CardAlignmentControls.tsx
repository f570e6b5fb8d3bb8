import { t } from "@lingui/core/macro";
import { TextAlignCenterIcon } from "@phosphor-icons/react/dist/csr/TextAlignCenter";
import { TextAlignLeftIcon } from "@phosphor-icons/react/dist/csr/TextAlignLeft";
import { TextAlignRightIcon } from "@phosphor-icons/react/dist/csr/TextAlignRight";
import { observer } from "mobx-react-lite";
import type { Guild } from "@/core/wire/guilds";
import { Button } from "@/uikit/buttons/Button";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./CardAlignmentControls.module.css";

export type CardAlignment = Guild["splash_card_alignment"];

interface CardAlignmentControlsProps {
  value: CardAlignment;
  onChange: (value: CardAlignment) => void;
  /** Disables the controls and says why. */
  disabledReason?: string;
}

export const CardAlignmentControls = observer(function CardAlignmentControls({
  value,
  onChange,
  disabledReason,
}: CardAlignmentControlsProps) {
  const options = [
    { value: 1, name: t`Left`, Glyph: TextAlignLeftIcon },
    { value: 0, name: t`Center`, Glyph: TextAlignCenterIcon },
    { value: 2, name: t`Right`, Glyph: TextAlignRightIcon },
  ] as const;
  return (
    <Tooltip text={disabledReason ?? ""}>
      {/* Left and right mean the sides of the screen, also in right-to-left languages. */}
      <fieldset dir="ltr" aria-label={t`Card alignment controls`} className={styles.group}>
        {options.map(({ name, Glyph, ...option }) => (
          <Tooltip key={option.value} text={name}>
            <Button
              compact
              square
              variant={option.value === value ? "primary" : "secondary"}
              aria-label={name}
              aria-pressed={option.value === value}
              disabled={Boolean(disabledReason)}
              icon={<Glyph size={18} weight={option.value === value ? "bold" : "regular"} />}
              onClick={() => onChange(option.value)}
            />
          </Tooltip>
        ))}
      </fieldset>
    </Tooltip>
  );
});
