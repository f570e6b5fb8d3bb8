export type RouteParams = Readonly<Record<string, string>>;

export interface PathPattern {
  segmentCount: number;
  dynamicCount: number;
  /** The decoded values of the named segments, or null when the path doesn't fit. */
  match(pathname: string): RouteParams | null;
}

/** Compiles a pattern of literal segments, `:name` parameters and a trailing `*`. */
export function compilePath(path: string): PathPattern {
  const wanted = path.slice(1).split("/");
  const isDynamic = (segment: string) => segment === "*" || segment.startsWith(":");
  return {
    segmentCount: wanted.filter(Boolean).length,
    dynamicCount: wanted.filter(isDynamic).length,
    match(pathname) {
      const given = pathname.slice(1).split("/");
      const params: Record<string, string> = {};
      for (const [index, segment] of wanted.entries()) {
        if (segment === "*") return params;
        const value = given[index];
        if (segment.startsWith(":") && value) params[segment.slice(1)] = decode(value);
        else if (segment !== value) return null;
      }
      return given.length === wanted.length ? params : null;
    },
  };
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
