import type { IComputedValue } from "mobx";
import { observer } from "mobx-react-lite";
import { useDeferredValue, useEffect, useRef } from "react";
import { GuildIcon } from "@/avatars/GuildIcon";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { VirtualList, type VirtualListHandle } from "@/uikit/layout/VirtualList";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import frame from "../picker/ExpressionPicker.module.css";
import styles from "./ExpressionGrid.module.css";
import type { GridSection } from "./gridRows";

interface CategoryBarProps {
  sections: readonly GridSection<unknown>[];
  /** The key of the section at the top of the list. */
  currentKey: IComputedValue<string | undefined>;
  onJump: (key: string) => void;
}

/** Buttons that scroll to a section: along the side, on phones along the bottom. */
export const CategoryBar = observer(function CategoryBar({ sections, onJump, ...props }: CategoryBarProps) {
  const currentKey = useDeferredValue(props.currentKey.get());
  const list = useRef<VirtualListHandle>(null);
  const listed = sections.filter(({ isInBar }) => isInBar);
  const current = listed.findIndex(({ key }) => key === currentKey);
  useEffect(() => {
    if (current >= 0) list.current?.scrollToRow(current);
  }, [current]);

  const renderButton = ({ key, name, guild, icon, barIcon: Icon = icon }: GridSection<unknown>) => (
    <Tooltip key={key} text={name} position="left">
      <button
        type="button"
        aria-label={name}
        aria-current={key === currentKey}
        className={frame.iconButton}
        onClick={() => onJump(key)}
      >
        {guild ? <GuildIcon guild={guild} size={24} /> : Icon && <Icon size={20} weight="fill" />}
      </button>
    </Tooltip>
  );

  if (MobileLayoutStore.enabled) return <div className={styles.bottomBar}>{listed.map(renderButton)}</div>;
  return (
    <VirtualList
      ref={list}
      className={styles.sideBar}
      count={listed.length}
      rowHeight={36}
      overscan={72}
      getKey={(index) => listed[index]!.key}
      renderRow={(index) => renderButton(listed[index]!)}
    />
  );
});
