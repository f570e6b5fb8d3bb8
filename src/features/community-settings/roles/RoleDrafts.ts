import { action, computed, observable, runInAction } from "mobx";
import { Permissions } from "@/core/api/Permissions";
import { whenEventsReceived } from "@/core/http/whenEventsReceived";
import type { Id } from "@/core/wire/common";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import type { GuildRoleRecord } from "@/stores/guilds/GuildRoleRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import type { RoleUpdate } from "@/stores/guilds/guildActions";
import { updateRole, updateRoleHoistPositions, updateRolePositions } from "@/stores/guilds/guildActions";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { getPermissionCategories } from "@/stores/permissions/permissionCategories";
import { sortRolesByPosition } from "@/stores/permissions/roleOrder";
import { UserStore } from "@/stores/users/UserStore";
import { findChanges } from "@/uikit/forms/useForm";
import { getEditableMask, getLockedMask, holds, mergeBits } from "../permissions/permissionRules";
import type { RoleMove } from "./evaluateRoleMove";
import { evaluateRoleMove } from "./evaluateRoleMove";
import { getRolePermissionLocks, isRoleLocked } from "./roleLocks";

export type RoleListKind = "position" | "hoist";

type RoleFields = Omit<RoleUpdate, "permissions">;

interface RoleDraft {
  fields: RoleFields;
  permissions: bigint;
  /** The bits of `permissions` that the user switched. Others follow the saved role, which another user may change. */
  switched: bigint;
}

interface OrderDraft {
  order: readonly Id[];
  /** The roles that the user has dragged. All others follow the saved order, which another user may change. */
  dragged: ReadonlySet<Id>;
}

const EMPTY_DRAFT: RoleDraft = { fields: {}, permissions: 0n, switched: 0n };

const idsOf = (roles: readonly GuildRoleRecord[]) => roles.map(({ id }) => id);

/** The unsaved changes of the roles tab, applied to the guild's current roles. */
export class RoleDrafts {
  @observable accessor isSaving = false;
  private readonly edits = observable.map<Id, RoleDraft>([], { deep: false });
  private readonly orders = observable.map<RoleListKind, OrderDraft>([], { deep: false });

  constructor(readonly guildId: Id) {}

  get guild(): GuildRecord | undefined {
    return GuildStore.getGuild(this.guildId);
  }

  /** Returns the role with its unsaved edit applied. */
  getRole(roleId: Id | undefined): GuildRoleRecord | undefined {
    const role = roleId ? this.guild?.getRole(roleId) : undefined;
    const edit = role && (this.hasForbiddenEdits ? this.edits.get(role.id)?.fields : this.getEdit(role.id));
    return edit ? role.withUpdates(edit) : role;
  }

  /** Returns the unsaved name that was typed for a role, even if the role has been deleted. */
  getTypedName(roleId: Id): string {
    return this.edits.get(roleId)?.fields.name ?? "";
  }

  isLocked(role: GuildRoleRecord): boolean {
    return !this.guild || isRoleLocked(this.guild, role);
  }

  /** Returns the saved roles in order, with each dragged role below the one that it was dropped under. */
  getList(kind: RoleListKind): readonly GuildRoleRecord[] {
    const saved = this.savedLists[kind];
    const draft = this.orders.get(kind);
    if (!draft) return saved;
    const list = saved.filter(({ id }) => !draft.dragged.has(id));
    const above: Id[] = [];
    for (const id of draft.order) {
      const role = draft.dragged.has(id) && saved.find((one) => one.id === id);
      if (role) {
        // The nearest role above the dragged one that hasn't been deleted since.
        const upper = above.findLast((other) => list.some((one) => one.id === other));
        list.splice(list.findIndex((one) => one.id === upper) + 1, 0, role);
      }
      above.push(id);
    }
    return list;
  }

  @computed get hasChanges(): boolean {
    return (
      this.isReordered("position") ||
      this.isReordered("hoist") ||
      this.pendingEdits.length > 0 ||
      this.hasForbiddenEdits
    );
  }

  /**
   * True while there are edits, but the user may not manage roles. The edits are kept, because the right may only be
   * missing while an administrator changes the user's roles in several steps.
   */
  @computed private get hasForbiddenEdits(): boolean {
    return (
      !PermissionStore.can(Permissions.MANAGE_ROLES, { guildId: this.guildId }) &&
      [...this.edits.values()].some(({ fields, switched }) => switched || Object.keys(fields).length > 0)
    );
  }

  get hasBlankName(): boolean {
    return this.pendingEdits.some(([, { name }]) => name?.trim() === "");
  }

  edit(roleId: Id, fields: RoleFields): void {
    const draft = this.edits.get(roleId) ?? EMPTY_DRAFT;
    this.record(roleId, { ...draft, fields: { ...draft.fields, ...fields } });
  }

  togglePermission(roleId: Id, flag: bigint): void {
    this.switchPermissions(roleId, flag, !holds(this.getRole(roleId)?.permissions ?? 0n, flag));
  }

  /** Removes all permissions of the role, except those whose switch is locked. */
  clearPermissions(roleId: Id): void {
    const { guild } = this;
    if (!guild) return;
    const editable = getEditableMask(getPermissionCategories(), getRolePermissionLocks(guild, roleId));
    this.switchPermissions(roleId, guild.isOwner(UserStore.currentUserId) ? ~0n : editable, false);
  }

  /** Returns the order after the move, or null if the move isn't allowed. */
  evaluateMove(kind: RoleListKind, move: RoleMove): Id[] | null {
    const moved = evaluateRoleMove(this.getList(kind), move, (role) => this.isLocked(role));
    return moved && idsOf(moved);
  }

  @action setOrder(kind: RoleListKind, order: readonly Id[], draggedId: Id): void {
    this.orders.set(kind, { order, dragged: new Set(this.orders.get(kind)?.dragged).add(draggedId) });
    if (!this.isReordered(kind)) this.orders.delete(kind);
  }

  @action reset(): void {
    this.edits.clear();
    this.orders.clear();
  }

  /** Sends one request after the other. The first failure rejects, and its change and all later ones stay pending. */
  async save(): Promise<void> {
    if (this.isSaving) return;
    this.setSaving(true);
    try {
      await whenEventsReceived();
      await this.saveOrder("position", updateRolePositions);
      await this.saveOrder("hoist", updateRoleHoistPositions);
      // The user may remove a permission from all roles that give it to them. So the locks are those from before the
      // first request, and the user's own roles come last: without the permission, other roles couldn't be changed.
      const edited = this.pendingEdits.map(([id]) => ({ id, locked: this.getLockedPermissions(id) }));
      edited.sort((a, b) => Number(this.isOwnRole(a.id)) - Number(this.isOwnRole(b.id)));
      for (const { id, locked } of edited) await this.saveEdit(id, locked);
    } finally {
      this.setSaving(false);
    }
  }

  private getLockedPermissions(roleId: Id): bigint {
    return this.guild ? getLockedMask(getPermissionCategories(), getRolePermissionLocks(this.guild, roleId)) : 0n;
  }

  private isOwnRole(roleId: Id): boolean {
    const member = GuildMemberStore.getMember(this.guildId, UserStore.currentUserId);
    return roleId === this.guildId || member?.roles.has(roleId) === true;
  }

  @computed private get savedLists(): Record<RoleListKind, GuildRoleRecord[]> {
    const roles = [...(this.guild?.roles.values() ?? [])];
    const others = roles.filter(({ isEveryone }) => !isEveryone);
    return {
      position: [...sortRolesByPosition(others), ...roles.filter(({ isEveryone }) => isEveryone)],
      hoist: sortRolesByPosition(
        others.filter(({ hoist }) => hoist),
        (role) => role.effectiveHoistPosition,
      ),
    };
  }

  private get pendingEdits(): [Id, RoleUpdate][] {
    return [...this.edits.keys()].flatMap((id) => {
      const edit = this.getEdit(id);
      return edit ? [[id, edit]] : [];
    });
  }

  /** Returns the changes to save, without locked permissions. Undefined if there are none, or for a locked role. */
  private getEdit(roleId: Id, locked = this.getLockedPermissions(roleId)): RoleUpdate | undefined {
    const { guild } = this;
    const draft = this.edits.get(roleId);
    const role = guild?.getRole(roleId);
    if (!guild || !draft || !role || this.isLocked(role)) return;
    const permissions = String(mergeBits(role.permissions, draft.permissions, draft.switched & ~locked));
    const changes = findChanges<RoleUpdate>(role.toJSON(), { ...draft.fields, permissions });
    return Object.keys(changes).length > 0 ? changes : undefined;
  }

  private switchPermissions(roleId: Id, mask: bigint, isOn: boolean): void {
    const { fields, permissions, switched } = this.edits.get(roleId) ?? EMPTY_DRAFT;
    this.record(roleId, {
      fields,
      permissions: mergeBits(permissions, isOn ? mask : 0n, mask),
      switched: switched | mask,
    });
  }

  @action private record(roleId: Id, draft: RoleDraft): void {
    const role = this.guild?.getRole(roleId);
    if (!role) return;
    const { fields, permissions, switched } = draft;
    // During a save, the saved role is about to change, so an edit that restores the old values must be kept.
    this.edits.set(
      roleId,
      this.isSaving
        ? draft
        : {
            fields: findChanges<RoleFields>(role.toJSON(), fields),
            permissions,
            switched: switched & (permissions ^ role.permissions),
          },
    );
  }

  private isReordered(kind: RoleListKind): boolean {
    if (!this.orders.has(kind)) return false;
    const saved = this.savedLists[kind];
    return this.getList(kind).some(({ id }, index) => id !== saved[index]?.id);
  }

  private async saveOrder(kind: RoleListKind, send: (guildId: Id, order: Id[]) => Promise<unknown>): Promise<void> {
    const sent = this.orders.get(kind);
    if (this.isReordered(kind)) await send(this.guildId, idsOf(this.getList(kind)));
    runInAction(() => this.orders.get(kind) === sent && this.orders.delete(kind));
  }

  private async saveEdit(roleId: Id, locked: bigint): Promise<void> {
    const sent = this.edits.get(roleId);
    const edit = this.getEdit(roleId, locked);
    if (edit) await updateRole(this.guildId, roleId, edit);
    // An edit made during the request stays.
    runInAction(() => this.edits.get(roleId) === sent && this.edits.delete(roleId));
  }

  @action private setSaving(isSaving: boolean): void {
    this.isSaving = isSaving;
  }
}
