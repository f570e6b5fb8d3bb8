import type { Block } from "./Block";
import type { TableAlignment, TableRow } from "./MarkdownNode";
import { parseInline } from "./parseInline";

const DELIMITER = /^(?=[^-]*-)[ :|-]+$/;
/** Lines that begin another block, and so end the table. */
const NOT_A_ROW = /^\s*(?:[#>*-]|\d[^.]{0,2}\.)/;

/** Returns the cells of a line. "\|" is a bar inside a cell. */
function splitRow(line: string): string[] {
  const row = line
    .trim()
    .replace(/^\|/, "")
    .replace(/(?<=.)(?<!\\)\|$/, "");
  return row && row !== "|" ? row.split(/(?<!\\)\|/).map((cell) => cell.replaceAll("\\|", "|")) : [];
}

function readAlignment(delimiter: string): TableAlignment {
  const cell = delimiter.trim();
  if (cell.startsWith(":")) return cell.endsWith(":") ? "Center" : "Left";
  return cell.endsWith(":") ? "Right" : "None";
}

/** Reads a table: a header, a line of hyphens and at least one row. */
export function readTable(lines: readonly string[], start: number, flags: number): Block | null {
  const header = splitRow(lines[start]!);
  const delimiters = lines[start + 1]?.includes("|") ? splitRow(lines[start + 1]!) : [];
  const isTable =
    header.some((cell) => cell.trim()) &&
    header.length === delimiters.length &&
    delimiters.every((cell) => DELIMITER.test(cell.trim()));
  if (!isTable) return null;

  const toRow = (cells: string[]): TableRow => ({
    cells: cells.map((cell) => {
      const children = parseInline(cell.trim(), flags);
      return { children: children.length > 0 ? children : [{ type: "Text", content: "" }] };
    }),
  });
  const width = header.length;
  const rows: TableRow[] = [];
  let next = start + 2;
  for (; next < lines.length && lines[next]!.includes("|") && !NOT_A_ROW.test(lines[next]!); next++) {
    const cells = splitRow(lines[next]!);
    const last = cells.slice(width - 1).join("|");
    rows.push(
      toRow([...cells.slice(0, width - 1), last, ...Array(Math.max(0, width - cells.length)).fill("")].slice(0, width)),
    );
  }
  if (rows.length === 0) return null;
  return { nodes: [{ type: "Table", header: toRow(header), alignments: delimiters.map(readAlignment), rows }], next };
}
