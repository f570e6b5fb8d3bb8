import type { RouteRecord } from "./Router";

type RouteConfig = Omit<RouteRecord, "parentId" | "id"> & { id?: string };

let unnamedRoutes = 0;

/** A route with its children. `build` returns the tree as a flat list, which the router needs. */
export class RouteNode {
  readonly config: RouteConfig & { id: string };
  readonly children: RouteNode[] = [];

  constructor(config: RouteConfig) {
    this.config = { ...config, id: config.id ?? `__route_${unnamedRoutes++}` };
  }

  get id(): string {
    return this.config.id;
  }

  addChildren(children: readonly RouteNode[]): this {
    this.children.push(...children);
    return this;
  }

  /** Flattens the tree, parents before their children. */
  collectRoutes(parentId?: string): RouteRecord[] {
    return [{ ...this.config, parentId }, ...this.children.flatMap((child) => child.collectRoutes(this.id))];
  }

  build(): RouteRecord[] {
    return this.collectRoutes();
  }
}

export const createRoute = (config: RouteConfig): RouteNode => new RouteNode(config);

export const createRootRoute = (config: RouteConfig = {}): RouteNode =>
  new RouteNode({ id: "__root", path: "/", ...config });
