import { t } from "@lingui/core/macro";
import { Plural, Trans } from "@lingui/react/macro";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { ConfirmModal } from "@/uikit/modals/ConfirmModal";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { PopoutStore } from "@/uikit/popouts/PopoutStore";
import { MentionEveryonePopout } from "./MentionEveryonePopout";
import type { MassMentionConfirmation } from "./massMention";

const KEY = "mention-everyone";

function getTitle({ mentionType, roleName }: MassMentionConfirmation): string {
  if (mentionType === "role") return t`Mention ${{ role: roleName || t`this role` }}?`;
  return mentionType === "@everyone" ? t`Mention @everyone?` : t`Mention @here?`;
}

function getDescription({ mentionType, memberCount, roleName }: MassMentionConfirmation) {
  const role = roleName || t`mentioned role`;
  if (mentionType === "role") {
    return (
      <Trans>
        This will notify{" "}
        <strong>
          <Plural value={memberCount} one="# member" other="# members" />
        </strong>{" "}
        with the <strong>{role}</strong> in this channel. Are you sure you want to do this?
      </Trans>
    );
  }
  return mentionType === "@everyone" ? (
    <Trans>
      This will notify{" "}
      <strong>
        <Plural value={memberCount} one="# member" other="# members" />
      </strong>{" "}
      in this channel. Are you sure you want to do this?
    </Trans>
  ) : (
    <Trans>
      This will notify up to{" "}
      <strong>
        <Plural value={memberCount} one="# online member" other="# online members" />
      </strong>{" "}
      in this channel. Are you sure you want to do this?
    </Trans>
  );
}

/**
 * Asks the user to confirm a message that notifies many members: above `frame`, or on phones in a dialog. Returns a
 * function that closes the question.
 */
export function confirmMassMention(frame: Element, mention: MassMentionConfirmation, onConfirm: () => void) {
  const texts = { title: getTitle(mention), description: getDescription(mention) };
  if (MobileLayoutStore.enabled) {
    const answer = { primaryText: t`Continue`, primaryVariant: "primary", onPrimary: onConfirm } as const;
    ModalStore.push(<ConfirmModal {...texts} {...answer} focusesQuestion />, { key: KEY });
    return () => ModalStore.pop(KEY);
  }
  PopoutStore.open({
    key: KEY,
    target: frame,
    position: "top-start",
    ariaLabel: texts.title,
    returnFocusRef: { current: frame.querySelector("textarea") },
    render: ({ onClose }) => (
      <MentionEveryonePopout
        {...texts}
        onCancel={onClose}
        onConfirm={() => {
          onClose();
          onConfirm();
        }}
      />
    ),
  });
  return () => PopoutStore.close(KEY);
}
