import { action, computed, observable, runInAction } from "mobx";
import { compareSnowflakes } from "@/core/api/snowflake";
import { whenEventsReceived } from "@/core/http/whenEventsReceived";
import type { Overwrite } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { updatePermissionOverwrites } from "@/stores/channels/channelActions";
import { isSameOverwrite } from "@/stores/channels/overwrites";
import { PermissionOverwriteRecord } from "@/stores/channels/PermissionOverwriteRecord";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { getEditableMask, getLockedMask, mergeBits } from "../permissions/permissionRules";
import { getChannelPermissionCategories } from "./getChannelPermissionCategories";
import { getOverwritePermissionLocks, getOverwritesLockReason, getReplacementLockReason } from "./overwriteLocks";
import type { PermissionState } from "./overwriteState";
import { ROLE_OVERWRITE, withPermissionState } from "./overwriteState";

interface OverwriteDraft {
  overwrite: PermissionOverwriteRecord;
  /** The permissions that the user has set. All others follow the saved overwrite, which another user may change. */
  mask: bigint;
}

/** The unsaved changes of the access tab, applied to the channel's current overwrites. */
export class OverwriteDrafts {
  @observable accessor isSaving = false;
  /** Null marks an overwrite for removal. */
  private readonly edits = observable.map<Id, OverwriteDraft | null>([], { deep: false });

  constructor(readonly channelId: Id) {}

  get channel(): ChannelRecord | undefined {
    return ChannelStore.getChannel(this.channelId);
  }

  /** Computed, so that observers don't run for every message: it replaces the channel's record, but not the guild. */
  @computed get guild(): GuildRecord | undefined {
    return GuildStore.getGuild(this.channel?.guildId);
  }

  /** The overwrites with the user's edits: roles by rank, then members, then @everyone. */
  @computed get list(): readonly PermissionOverwriteRecord[] {
    const { guild } = this;
    const overwrites = [
      ...new Map([...this.saved, ...(this.hasForbiddenEdits ? this.draftOverwrites : this.changes)]).values(),
    ].filter((one) => one !== null);
    const groupOf = ({ id, type }: PermissionOverwriteRecord) => (id === guild?.id ? 2 : type);
    const positionOf = ({ id }: PermissionOverwriteRecord) => guild?.getRole(id)?.position ?? 0;
    return overwrites.sort(
      (a, b) => groupOf(a) - groupOf(b) || positionOf(b) - positionOf(a) || compareSnowflakes(a.id, b.id),
    );
  }

  @computed get hasChanges(): boolean {
    return this.hasForbiddenEdits || this.changes.length > 0;
  }

  /**
   * True while there are edits that the user has no right to save. They are kept, because the right may only be missing
   * while an administrator changes the user's roles in several steps.
   */
  @computed private get hasForbiddenEdits(): boolean {
    return this.edits.size > 0 && this.channel !== undefined && getOverwritesLockReason(this.channel) !== undefined;
  }

  add(id: Id, type: Overwrite["type"]): void {
    // An overwrite that was removed and is added again starts neutral.
    this.record(id, {
      overwrite: new PermissionOverwriteRecord(id, type, 0n, 0n),
      mask: this.saved.has(id) ? ~0n : 0n,
    });
  }

  remove(id: Id): void {
    this.record(id, null);
  }

  /** Sets the permissions of `mask`, except those whose own control is locked. */
  setState(id: Id, mask: bigint, state: PermissionState): void {
    const { guild, channel } = this;
    const overwrite = this.list.find((other) => other.id === id);
    if (!guild || !channel || !overwrite) return;
    const editable = getEditableMask(
      getChannelPermissionCategories(channel),
      getOverwritePermissionLocks(guild, channel, id),
    );
    this.record(id, {
      overwrite: withPermissionState(overwrite, mask & editable, state),
      mask: (this.edits.get(id)?.mask ?? 0n) | (mask & editable),
    });
  }

  /** Returns why the overwrite can't be removed: that would change one of its locked permissions. */
  getRemovalLockReason(id: Id): string | undefined {
    const { guild, channel } = this;
    return guild && channel && getReplacementLockReason(guild, channel, id);
  }

  @action reset(): void {
    this.edits.clear();
  }

  /** The overwrites that `save` sends. That of @everyone is left out if it is neutral. */
  get overwrites(): readonly PermissionOverwriteRecord[] {
    return this.list.filter(({ id, allow, deny }) => id !== this.guild?.id || allow | deny);
  }

  /** Replaces all of the channel's overwrites. If that fails, the edits stay pending. */
  async save(): Promise<void> {
    this.setSaving(true);
    try {
      await whenEventsReceived();
      const sent = [...this.edits];
      await updatePermissionOverwrites(
        this.channelId,
        this.overwrites.map((overwrite) => overwrite.toJSON()),
      );
      runInAction(() => {
        // An edit made during the request stays.
        for (const [id, edit] of sent) if (this.edits.get(id) === edit) this.edits.delete(id);
      });
    } finally {
      this.setSaving(false);
    }
  }

  /** The channel's saved overwrites, with a neutral one for @everyone if there is none. */
  @computed private get saved(): ReadonlyMap<Id, PermissionOverwriteRecord> {
    const guildId = this.channel?.guildId;
    if (!guildId) return new Map();
    return new Map([
      [guildId, new PermissionOverwriteRecord(guildId, ROLE_OVERWRITE, 0n, 0n)],
      ...this.channel.permissionOverwrites,
    ]);
  }

  private get draftOverwrites() {
    return [...this.edits].map(([id, draft]) => [id, draft?.overwrite ?? null] as const);
  }

  private get changes() {
    return [...this.edits].flatMap(([id, draft]) => {
      const change = this.getChange(id, draft);
      return change === undefined ? [] : [[id, change] as const];
    });
  }

  /** Returns the overwrite to save, or null to remove it. Undefined if nothing changes or the edit isn't possible. */
  private getChange(id: Id, draft: OverwriteDraft | null): PermissionOverwriteRecord | null | undefined {
    const { guild, channel } = this;
    if (!guild || !channel || getOverwritesLockReason(channel)) return;
    const saved = this.saved.get(id);
    if (!draft) return saved && !this.getRemovalLockReason(id) ? null : undefined;
    const { type, allow, deny } = draft.overwrite;
    if (type === ROLE_OVERWRITE && id !== guild.id && !guild.getRole(id)) return;
    const locks = getOverwritePermissionLocks(guild, channel, id);
    const mask = draft.mask & ~getLockedMask(getChannelPermissionCategories(channel), locks);
    const merged = new PermissionOverwriteRecord(
      id,
      type,
      mergeBits(saved?.allow ?? 0n, allow, mask),
      mergeBits(saved?.deny ?? 0n, deny, mask),
    );
    return isSameOverwrite(merged, saved) ? undefined : merged;
  }

  @action private record(id: Id, draft: OverwriteDraft | null): void {
    // During a save, the saved overwrite is about to change, so an edit that restores the old one must be kept.
    if (this.isSaving || this.getChange(id, draft) !== undefined) this.edits.set(id, draft);
    else this.edits.delete(id);
  }

  @action private setSaving(isSaving: boolean): void {
    this.isSaving = isSaving;
  }
}
