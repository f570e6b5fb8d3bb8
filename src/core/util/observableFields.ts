import { extendObservable } from "mobx";

/**
 * A class to extend for stores that are mainly one long record: its instances hold the given fields, each observable and
 * replaced as a whole.
 */
export function observableFields<Fields extends object>(create: () => Fields): new () => Fields {
  return class {
    constructor() {
      extendObservable(this, create(), undefined, { deep: false });
    }
  } as new () => Fields;
}
