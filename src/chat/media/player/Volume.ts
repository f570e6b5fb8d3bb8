import { action, observable } from "mobx";
import { clamp } from "@/core/util/clamp";

/** A player's volume, or the remembered one from which new players start. */
export class Volume {
  @observable accessor volume = 1;
  @observable accessor isMuted = false;
  private previousVolume = 1;
  private readonly remembered?: Volume;

  /**
   * Starts with the volume of `remembered`, and copies every change to it. Other players on screen keep their volume.
   */
  constructor(remembered?: Volume) {
    this.remembered = remembered;
    if (remembered) this.copy(remembered);
  }

  get effectiveVolume(): number {
    return this.isMuted ? 0 : this.volume;
  }

  @action setVolume(volume: number): void {
    this.volume = clamp(Math.round(volume * 100) / 100, 0, 1);
    if (this.volume > 0) {
      this.previousVolume = this.volume;
      this.isMuted = false;
    }
    this.remembered?.copy(this);
  }

  /** Unmuting at volume 0 restores the last audible volume. */
  @action toggleMute(): void {
    this.isMuted = this.effectiveVolume > 0;
    if (this.volume === 0) this.volume = this.previousVolume;
    this.remembered?.copy(this);
  }

  @action private copy({ volume, isMuted, previousVolume }: Volume): void {
    // The stored values may be invalid.
    this.volume = typeof volume === "number" && volume >= 0 && volume <= 1 ? volume : 1;
    this.isMuted = isMuted === true;
    this.previousVolume = this.volume || previousVolume;
  }
}
