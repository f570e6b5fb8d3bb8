/*
 * Holds the observable values behind the gallery's inputs, selections and menu, with starting
 * values that show filled and empty controls alike. The menus read the fields directly and write
 * through set or setSlider, which are MobX actions, so observers react after the whole change.
 */
import { t } from "@lingui/core/macro";
import { action, observable } from "mobx";

/** The values of the gallery's controls. Created again each time the gallery opens. */
export class GalleryState {
  @observable accessor text = "";
  @observable accessor username = "";
  @observable accessor profile = "";
  @observable accessor search = "";
  @observable accessor email = "";
  @observable accessor password = "";
  @observable accessor code = "";
  @observable accessor about = "";
  /**
   * Translated when the instance is built, so a later change of locale leaves the text as it is.
   */
  @observable accessor message = t`This is some example text in the textarea.`;
  @observable accessor editable = "EditableText";

  @observable accessor option: string | null = "opt1";
  @observable accessor size: string | null = "size-md";
  @observable accessor faultyOption = "long";
  @observable accessor eagerOption: string | null = null;
  @observable accessor languages: string[] = ["de"];
  @observable accessor hasNotifications = true;
  @observable accessor isDark = false;
  @observable accessor isChecked = false;
  @observable accessor isOtherChecked = true;
  @observable accessor radio = "option1";
  @observable accessor sliders = [42, 75, 50, 75, 75];
  @observable accessor followed = 50;
  @observable accessor tab = "about";
  @observable accessor segment = "search";

  @observable accessor mode = "a";
  @observable accessor hasExtra = true;
  @observable accessor hasBeta = false;

  /**
   * Object.assign goes through the accessors' setters, so MobX notices the writes, and several
   * fields passed together reach observers as one change.
   */
  @action set(changes: Partial<GalleryState>): void {
    Object.assign(this, changes);
  }

  /**
   * Writes into the observable array in place, rounded to a whole number: 42.6 becomes 43.
   */
  @action setSlider(index: number, value: number): void {
    this.sliders[index] = Math.round(value);
  }
}
