import { HTTPResponseError } from "../http/HTTPResponseError";
import { AppStorage } from "../storage/AppStorage";

const LogLevel = { Trace: 0, Debug: 1, Info: 2, Warn: 3, Error: 4, Fatal: 5, Silent: 6 } as const;

type Channel = "debug" | "info" | "warn" | "error" | "log";

const LEVELS: readonly { name: string; channel: Channel; style?: string }[] = [
  { name: "Trace", channel: "debug", style: "color:#6c757d;font-weight:normal" },
  { name: "Debug", channel: "debug", style: "color:#17a2b8;font-weight:normal" },
  { name: "Info", channel: "info", style: "color:#28a745;font-weight:normal" },
  { name: "Warn", channel: "warn", style: "color:#ffc107;font-weight:normal" },
  { name: "Error", channel: "error", style: "color:#dc3545;font-weight:normal" },
  { name: "Fatal", channel: "error", style: "color:#dc3545;font-weight:bold" },
  { name: "Silent", channel: "log" },
];
const UNKNOWN = { name: "Unknown", channel: "log", style: undefined } as const;

const readGlobalLevel = () => (AppStorage.getItem("debugLoggingEnabled") === "true" ? LogLevel.Debug : LogLevel.Info);

/** Writes a module's diagnostics to the console, each line with the time, the module's name and the level. */
export class Logger {
  private static globalMinLevel: number = readGlobalLevel();

  readonly name: string;
  private readonly minLevelOverride: number | undefined;

  constructor(name = "default", minLevelOverride?: number) {
    this.name = name;
    this.minLevelOverride = minLevelOverride;
  }

  static refreshGlobalLogLevel(): void {
    Logger.globalMinLevel = readGlobalLevel();
  }

  child(suffix: string): Logger {
    return new Logger(`${this.name}:${suffix}`, this.minLevelOverride);
  }

  getCurrentLogLevel(): number {
    return this.minLevelOverride ?? Logger.globalMinLevel;
  }

  debug(...values: unknown[]): void {
    this.log(LogLevel.Debug, ...values);
  }

  info(...values: unknown[]): void {
    this.log(LogLevel.Info, ...values);
  }

  warn(...values: unknown[]): void {
    this.log(LogLevel.Warn, ...values);
  }

  /** A 404 response is only logged as "Debug": something was deleted meanwhile, which is no error of the program. */
  error(...values: unknown[]): void {
    const isMissing = values.some((value) => value instanceof HTTPResponseError && value.status === 404);
    this.log(isMissing ? LogLevel.Debug : LogLevel.Error, ...values);
  }

  log(level: number, ...values: unknown[]): void {
    if (level < this.getCurrentLogLevel()) return;
    const { name, channel, style } = LEVELS[level] ?? UNKNOWN;
    const now = new Date();
    const time = [now.getHours(), now.getMinutes(), now.getSeconds()]
      .map((part) => String(part).padStart(2, "0"))
      .join(":");
    const prefix = `[${time}] [${this.name}] [${name}]`;
    if (style) console[channel](`%c${prefix}`, style, ...values);
    else console[channel](prefix, ...values);
  }
}
