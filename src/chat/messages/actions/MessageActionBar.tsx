import { t } from "@lingui/core/macro";
import { DotsThreeIcon } from "@phosphor-icons/react/dist/csr/DotsThree";
import { observer } from "mobx-react-lite";
import { type MouseEvent, useEffect, useLayoutEffect, useRef } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { ensureSavedMessages } from "@/stores/messages/collections/savedMessageActions";
import { getMessagePermissions } from "@/stores/messages/getMessagePermissions";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { ContextMenuStore } from "@/uikit/menus/ContextMenuStore";
import { menu } from "@/uikit/menus/opener";
import { PopoutStore } from "@/uikit/popouts/PopoutStore";
import { getQuickReactions } from "../reactions/getQuickReactions";
import { QuickReactionButton } from "../reactions/QuickReactionButton";
import { ActionBarButton } from "./ActionBarButton";
import styles from "./MessageActionBar.module.css";
import { getOfferedCommands, type MessageCommandName } from "./messageCommands";

const QUICK_REACTIONS = 3;
const MAIN_COMMANDS = ["addReaction", "edit", "reply", "forward"] as const;
/** Shown while Shift is held. */
const EXPANDED_COMMANDS = [
  "debug",
  "copyId",
  "copyLink",
  "copyText",
  "suppressEmbeds",
  "markUnread",
  "bookmark",
  "pin",
] as const;

const openMoreMenu = menu(() => import("./MessageMenu"));

interface MessageActionBarProps {
  message: MessageRecord;
  /** The row that the bar is drawn into. */
  row: HTMLElement;
  isShiftHeld: boolean;
}

/** The buttons over the message under the pointer. */
export const MessageActionBar = observer(function MessageActionBar(props: MessageActionBarProps) {
  const { message, row, isShiftHeld } = props;
  const more = useRef<HTMLDivElement>(null);
  const bar = useRef<HTMLDivElement>(null);
  const isPickerOpen = PopoutStore.popouts.some(
    ({ target }) => target instanceof Node && bar.current?.contains(target),
  );
  const isMenuOpen = more.current?.contains(ContextMenuStore.contextMenu?.target ?? null) ?? false;
  const {
    showMessageActionBarQuickReactions,
    showMessageActionBarShiftExpand,
    showMessageActionBarOnlyMoreButton: isShort,
  } = AccessibilityStore;
  const isExpanded = isShiftHeld && showMessageActionBarShiftExpand && !isShort;
  const hasQuickReactions =
    !isShort && !isExpanded && showMessageActionBarQuickReactions && getMessagePermissions(message).canAddReactions;

  useEffect(() => void ensureSavedMessages(), []);

  // The row keeps its hover style while a menu or popout of the bar is open.
  useLayoutEffect(() => {
    row.dataset.active = "";
    return () => {
      delete row.dataset.active;
    };
  }, [row]);

  function drawCommands(names: readonly MessageCommandName[]) {
    return getOfferedCommands(message, names).map(({ name, label, icon: Icon, isOn, danger, run }) => (
      <ActionBarButton
        key={name}
        label={label}
        danger={danger}
        onClick={run}
        isActive={name === "addReaction" && isPickerOpen}
      >
        <Icon size={18} weight={isOn ? "fill" : "regular"} />
      </ActionBarButton>
    ));
  }

  function handleMore(event: MouseEvent) {
    if (isMenuOpen) ContextMenuStore.close();
    else void openMoreMenu(event, { message });
  }

  const deletion = isExpanded ? drawCommands(["delete"]) : [];
  return (
    <div ref={bar} className={styles.bar}>
      {hasQuickReactions &&
        getQuickReactions(message, QUICK_REACTIONS).map((emoji) => (
          <QuickReactionButton key={emoji.name} message={message} emoji={emoji} />
        ))}
      {isExpanded && drawCommands(EXPANDED_COMMANDS)}
      {!isShort && drawCommands(MAIN_COMMANDS)}
      {deletion.length > 0 ? (
        deletion
      ) : (
        <div ref={more}>
          <ActionBarButton label={t`More`} isActive={isMenuOpen} onClick={handleMore}>
            <DotsThreeIcon size={18} weight="bold" />
          </ActionBarButton>
        </div>
      )}
    </div>
  );
});
