import { extendObservable } from "mobx";

/**
 * Returns a class to extend, for stores that are mainly one long record. Its instances have the given fields, each
 * observable and replaced as a whole.
 */
export function observableFields<Fields extends object>(create: () => Fields): new () => Fields {
  return class {
    constructor() {
      extendObservable(this, create(), undefined, { deep: false });
    }
  } as new () => Fields;
}
