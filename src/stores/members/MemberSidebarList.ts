import { action, observable, observableRef } from "mobx";
import type { Id, Item, MemberListUpdate } from "@/core/wire";

export type MemberListGroup = MemberListUpdate["groups"][number];
export type MemberSidebarItem = { readonly group: MemberListGroup } | { readonly userId: Id };
export type RowRange = readonly [first: number, last: number];

/** A community's people in the platform's order, headers among them. Only the rows that were asked for are there. */
export class MemberSidebarList {
  @observable accessor memberCount = 0;
  @observable accessor onlineCount = 0;
  /** Hoisted roles by id, then "online" and "offline". */
  @observableRef accessor groups: readonly MemberListGroup[] = [];
  /** By row, from 0. Replaced with every change. */
  @observableRef accessor items: ReadonlyMap<number, MemberSidebarItem> = new Map();

  /** How many rows the whole list has, headers included. */
  get rowCount(): number {
    return this.groups.reduce((sum, group) => sum + 1 + group.count, 0);
  }

  @action apply({ member_count, online_count, groups, ops }: MemberListUpdate): void {
    this.memberCount = member_count;
    this.onlineCount = online_count;
    this.groups = groups;
    let items = new Map(this.items);
    for (const op of ops) {
      if (op.op === "SYNC" || op.op === "INVALIDATE") {
        for (const row of items.keys()) if (isWithin(op.range, row)) items.delete(row);
      }
      if (op.op === "SYNC")
        for (const [index, item] of op.items.entries()) items.set(op.range[0] + index, toItem(item));
      if (op.op === "DELETE") items = withoutRow(items, op.index);
      if (op.op === "INSERT") items = shift(withoutMember(items, op.item), op.index, 1);
      if (op.op === "INSERT" || op.op === "UPDATE") items.set(op.index, toItem(op.item));
    }
    this.items = items;
  }

  /** Forgets what nobody keeps up to date. */
  @action keepOnly(ranges: readonly RowRange[]): void {
    this.items = new Map([...this.items].filter(([row]) => ranges.some((range) => isWithin(range, row))));
  }
}

const isWithin = ([first, last]: RowRange, row: number): boolean => first <= row && row <= last;

type Items = Map<number, MemberSidebarItem>;

const toItem = (item: Item): MemberSidebarItem => ("group" in item ? item : { userId: item.member.user.id });

const shift = (items: Items, from: number, by: number): Items =>
  new Map([...items].map(([row, item]) => [row >= from ? row + by : row, item]));

function withoutRow(items: Items, row: number): Items {
  items.delete(row);
  return shift(items, row, -1);
}

/** Somebody who is inserted again has moved. */
function withoutMember(items: Items, item: Item): Items {
  if ("group" in item) return items;
  const known = [...items].find(([, other]) => "userId" in other && other.userId === item.member.user.id);
  return known ? withoutRow(items, known[0]) : items;
}
