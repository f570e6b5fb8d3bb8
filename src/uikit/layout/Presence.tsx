import {
  Children,
  createContext,
  isValidElement,
  type ReactElement,
  type ReactNode,
  use,
  useLayoutEffect,
  useRef,
  useState,
} from "react";

const PresentContext = createContext(true);

/** False while the component is only kept for its leaving animation. */
export const useIsPresent = () => use(PresentContext);

const elementsOf = (children: ReactNode) => Children.toArray(children).filter((child) => isValidElement(child));
const includes = (elements: ReactElement[], element: ReactElement) => elements.some(({ key }) => key === element.key);

/** The new elements, with those that were taken away still at their old places. */
function withLeaving(shown: ReactElement[], present: ReactElement[]): ReactElement[] {
  const result = [...present];
  shown.forEach((element, index) => {
    if (!includes(present, element)) result.splice(index, 0, element);
  });
  return result;
}

interface PresenceProps {
  /** Elements with keys. */
  children: ReactNode;
  /** Waits for leaving elements before mounting new ones. */
  oneAfterAnother?: boolean;
}

/** Keeps removed elements mounted until their animations end. Style those under `[data-leaving]`. */
export function Presence({ children, oneAfterAnother = false }: PresenceProps) {
  const present = elementsOf(children);
  const [lastChildren, setLastChildren] = useState(children);
  const [shown, setShown] = useState(present);
  if (children !== lastChildren) {
    setLastChildren(children);
    setShown(withLeaving(shown, present));
  }
  const leaving = shown.filter((element) => !includes(present, element));

  return (oneAfterAnother && leaving.length > 0 ? leaving : shown).map((element) => (
    <PresenceItem
      key={element.key}
      isLeaving={leaving.includes(element)}
      onLeft={() => setShown((current) => current.filter(({ key }) => key !== element.key))}
    >
      {element}
    </PresenceItem>
  ));
}

function PresenceItem({
  isLeaving,
  onLeft,
  children,
}: {
  isLeaving: boolean;
  onLeft: () => void;
  children: ReactNode;
}) {
  const isParentPresent = useIsPresent();
  const ref = useRef<HTMLDivElement>(null);
  const handleLeft = useRef(onLeft);
  handleLeft.current = onLeft;

  useLayoutEffect(() => {
    if (!isLeaving) return;
    let isCancelled = false;
    // Spinners never end and are not waited for.
    const running = ref.current
      ?.getAnimations({ subtree: true })
      .filter((animation) => animation.effect?.getComputedTiming().endTime !== Number.POSITIVE_INFINITY);
    void Promise.allSettled(running?.map((animation) => animation.finished) ?? []).then(() => {
      if (!isCancelled) handleLeft.current();
    });
    return () => {
      isCancelled = true;
    };
  }, [isLeaving]);

  return (
    <div ref={ref} style={{ display: "contents" }} data-leaving={isLeaving || undefined} inert={isLeaving}>
      <PresentContext value={isParentPresent && !isLeaving}>{children}</PresentContext>
    </div>
  );
}
