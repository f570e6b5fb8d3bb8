// What `compactDecorators` makes of MobX's decorators calls these. They hand each decorator the standard arguments.

type Initializer = (this: object) => void;
type MemberDecorator = (value: unknown, context: object) => unknown;
type AccessorDecorator = (
  storage: object,
  context: object,
) => PropertyDescriptor & { init(this: object, value: unknown): void };

/**
 * Decorates methods and getters, each named by its place among the prototype's properties. Returns what every new
 * instance must be passed to before its fields are set.
 */
export function decorateMembers({ prototype }: { prototype: object }, ...groups: [MemberDecorator, ...number[]][]) {
  const names = Object.getOwnPropertyNames(prototype);
  const initializers: Initializer[] = [];
  const addInitializer = (initializer: Initializer) => initializers.push(initializer);
  for (const [decorator, ...places] of groups) {
    for (const place of places) {
      const name = names[place]!;
      const { get, value } = Object.getOwnPropertyDescriptor(prototype, name)!;
      const decorated = decorator(get ?? value, { kind: get ? "getter" : "method", name, addInitializer });
      Object.defineProperty(prototype, name, { [get ? "get" : "value"]: decorated });
    }
  }
  return (instance: object) => {
    for (const initializer of initializers) initializer.call(instance);
  };
}

/** Sets up one accessor of a new instance. MobX holds the value, so the accessor needs no storage of its own. */
export function initAccessor(instance: object, decorator: AccessorDecorator, name: string, value?: unknown): void {
  const { init, ...accessor } = decorator({ get() {} }, { kind: "accessor", name });
  if (!(name in instance))
    Object.defineProperty(Object.getPrototypeOf(instance), name, { ...accessor, configurable: true });
  init.call(instance, value);
}
