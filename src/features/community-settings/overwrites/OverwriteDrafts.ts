import { action, computed, observable, runInAction } from "mobx";
import { compareSnowflakes } from "@/core/api/snowflake";
import type { Overwrite } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { updatePermissionOverwrites } from "@/stores/channels/channelActions";
import { PermissionOverwriteRecord } from "@/stores/channels/PermissionOverwriteRecord";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { getEditableMask, getFlags } from "../permissions/permissionRules";
import { getChannelPermissionCategories } from "./getChannelPermissionCategories";
import { getOverwritePermissionLocks, getOverwritesLockReason } from "./overwriteLocks";
import type { PermissionState } from "./overwriteState";
import { getPermissionState, isSameOverwrite, ROLE_OVERWRITE, withPermissionState } from "./overwriteState";

/** What the access tab has changed but not saved, laid over the channel's live overwrites. */
export class OverwriteDrafts {
  @observable accessor isSaving = false;
  /** Null marks an overwrite for removal. */
  private readonly edits = observable.map<Id, PermissionOverwriteRecord | null>([], { deep: false });

  constructor(readonly channelId: Id) {}

  get channel(): ChannelRecord | undefined {
    return ChannelStore.getChannel(this.channelId);
  }

  /** Computed, because every message replaces the channel's record. */
  @computed get guild(): GuildRecord | undefined {
    return GuildStore.getGuild(this.channel?.guildId);
  }

  /** Roles by rank, then members, then @everyone. */
  @computed get list(): readonly PermissionOverwriteRecord[] {
    const { guild } = this;
    const overwrites = [...new Map([...this.saved, ...this.changes]).values()].filter((one) => one !== null);
    const groupOf = ({ id, type }: PermissionOverwriteRecord) => (id === guild?.id ? 2 : type);
    const positionOf = ({ id }: PermissionOverwriteRecord) => guild?.getRole(id)?.position ?? 0;
    return overwrites.sort(
      (a, b) => groupOf(a) - groupOf(b) || positionOf(b) - positionOf(a) || compareSnowflakes(a.id, b.id),
    );
  }

  @computed get hasChanges(): boolean {
    return this.changes.length > 0;
  }

  add(id: Id, type: Overwrite["type"]): void {
    this.record(id, new PermissionOverwriteRecord(id, type, 0n, 0n));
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
    this.record(id, withPermissionState(overwrite, mask & editable, state));
  }

  /** Removing an overwrite clears all its permissions, so it is refused when one of them is locked. */
  getRemovalLockReason(id: Id): string | undefined {
    const { guild, channel } = this;
    if (!guild || !channel) return;
    const saved = this.saved.get(id);
    const getLock = getOverwritePermissionLocks(guild, channel, id);
    const reasons = getFlags(getChannelPermissionCategories(channel))
      .filter((flag) => saved && getPermissionState(flag, saved) !== "NEUTRAL")
      .map((flag) => getLock(flag).reason);
    return getOverwritesLockReason(guild.id) ?? reasons.find(Boolean);
  }

  @action reset(): void {
    this.edits.clear();
  }

  /** Replaces the channel's whole list. On failure everything stays pending. */
  async save(): Promise<void> {
    const sent = [...this.edits];
    const overwrites = this.list.filter(({ id, allow, deny }) => id !== this.guild?.id || allow | deny);
    this.setSaving(true);
    try {
      await updatePermissionOverwrites(
        this.channelId,
        overwrites.map((overwrite) => overwrite.toJSON()),
      );
      runInAction(() => {
        // An edit made during the request stays.
        for (const [id, edit] of sent) if (this.edits.get(id) === edit) this.edits.delete(id);
      });
    } finally {
      this.setSaving(false);
    }
  }

  /** The channel's overwrites, and a neutral one for @everyone when it has none. */
  @computed private get saved(): ReadonlyMap<Id, PermissionOverwriteRecord> {
    const guildId = this.channel?.guildId;
    if (!guildId) return new Map();
    return new Map([
      [guildId, new PermissionOverwriteRecord(guildId, ROLE_OVERWRITE, 0n, 0n)],
      ...this.channel.permissionOverwrites,
    ]);
  }

  private get changes() {
    return [...this.edits].filter(([id, edit]) => this.isChange(id, edit));
  }

  /** An edit for a role that was deleted meanwhile is none. */
  private isChange(id: Id, edit: PermissionOverwriteRecord | null): boolean {
    if (!edit) return this.saved.has(id);
    if (edit.type === ROLE_OVERWRITE && id !== this.guild?.id && !this.guild?.getRole(id)) return false;
    return !isSameOverwrite(edit, this.saved.get(id));
  }

  @action private record(id: Id, edit: PermissionOverwriteRecord | null): void {
    // During a save the saved state is about to change, so going back to it is an edit too.
    if (this.isSaving || this.isChange(id, edit)) this.edits.set(id, edit);
    else this.edits.delete(id);
  }

  @action private setSaving(isSaving: boolean): void {
    this.isSaving = isSaving;
  }
}
