import { t } from "@lingui/core/macro";
import { toastFailure } from "../forms/toastFailure";
import { ToastStore } from "../toasts/ToastStore";
import type { DragRules, DropPlace, DropPlan } from "./DragRules";

export const ROW = "[data-row-id]";
/** Vertical distances from the pointer at which a row is looked for: the pointer may be between two rows. */
const PROBES = [0, -5, 5, -12, 12];

const idOf = (row: HTMLElement) => row.dataset.rowId!;

/** One drag of a row, by pointer or keys. It marks rows with attributes, so that React doesn't redraw them. */
export class RowDrag {
  private plan: DropPlan | null = null;
  private marked: HTMLElement | null = null;
  /** The place that the pointer or the arrow keys have reached. */
  private place: DropPlace;
  private readonly id: string;
  /** The rows' parent. During a drag, an invisible cover keeps the rows from reacting. The wheel still scrolls them. */
  private readonly shielded: Element;

  constructor(
    private readonly list: HTMLElement,
    readonly row: HTMLElement,
    private readonly rules: DragRules,
  ) {
    this.id = idOf(row);
    this.place = { id: this.id, side: "before" };
    list.dataset.dragging = row.dataset.rowKind ?? "";
    row.dataset.dragged = "";
    this.shielded = list.querySelector(ROW)!.parentElement!;
    this.shielded.setAttribute("data-drag-shield", "");
  }

  pointAt({ x, y }: { x: number; y: number }): void {
    for (const offset of PROBES) {
      const row = document.elementsFromPoint(x, y + offset).find((element) => element.matches(ROW)) as
        | HTMLElement
        | undefined;
      if (!row || !this.list.contains(row)) continue;
      const { top, height } = row.getBoundingClientRect();
      this.place = { id: idOf(row), side: y < top + height / 2 ? "before" : "after" };
      this.show(this.rules.plan(this.id, this.place));
      return;
    }
    this.show(null);
  }

  /** Moves to the next place where a drop has another result. Returns its description, or undefined at the end. */
  step(direction: 1 | -1): string | undefined {
    const places = [...this.list.querySelectorAll<HTMLElement>(ROW)].flatMap((row) =>
      (["before", "after"] as const).map((side) => ({ id: idOf(row), side })),
    );
    const from = places.findIndex(({ id, side }) => id === this.place.id && side === this.place.side);
    for (const place of direction > 0 ? places.slice(from + 1) : places.slice(0, from).reverse()) {
      const plan = this.rules.plan(this.id, place);
      if (!plan || plan.refusal || plan.move?.key === this.plan?.move?.key) continue;
      this.place = place;
      this.show(plan);
      (this.marked ?? this.row).scrollIntoView({ block: "nearest" });
      return this.describe(plan);
    }
  }

  /** Ends the drag and returns whether the row moves. Shows a toast if the move is refused or fails. */
  drop(): boolean {
    // Planned anew: another user may have changed the list since the last move.
    const { refusal, move } = (this.plan && this.rules.plan(this.id, this.place)) ?? {};
    this.cancel();
    if (refusal) ToastStore.error(refusal);
    if (!move) return false;
    Promise.resolve(move.apply()).catch((error) => toastFailure(error, t`This couldn't be moved`));
    return true;
  }

  cancel(): void {
    this.show(null);
    delete this.list.dataset.dragging;
    delete this.row.dataset.dragged;
    this.shielded.removeAttribute("data-drag-shield");
  }

  private describe({ mark, move }: DropPlan): string {
    if (!move) return t`Where it was.`;
    const name = this.marked?.dataset.rowName;
    if (name === undefined) return this.marked?.previousElementSibling?.matches(ROW) ? t`At the end.` : t`At the top.`;
    return { before: t`Before ${name}.`, after: t`After ${name}.`, inside: t`In ${name}.` }[mark.side];
  }

  private show(plan: DropPlan | null): void {
    this.plan = plan;
    const mark = plan?.move || plan?.refusal ? plan.mark : undefined;
    const row = mark ? this.list.querySelector<HTMLElement>(`[data-row-id="${CSS.escape(mark.id)}"]`) : null;
    if (row !== this.marked) this.marked?.removeAttribute("data-drop");
    this.marked = row;
    row?.setAttribute("data-drop", plan?.refusal ? `${mark?.side} refused` : `${mark?.side}`);
  }
}
