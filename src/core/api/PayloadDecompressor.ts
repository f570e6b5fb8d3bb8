import { Logger } from "../util/Logger";

const LOAD_TIMEOUT_MS = 10_000;

type Decoder = (data: Uint8Array) => Uint8Array;
let loading: Promise<Decoder> | undefined;

/** Loads the decoder on the first compressed message. A failed load isn't retried on this page. */
function loadDecoder(): Promise<Decoder> {
  loading ??= new Promise<Decoder>((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error("Timed out")), LOAD_TIMEOUT_MS);
    void import("fzstd").then(({ decompress }) => resolve(decompress), reject).finally(() => clearTimeout(timer));
  }).catch((error) => {
    new Logger("PayloadDecompressor").warn("Failed to load the decoder", error);
    throw error;
  });
  return loading;
}

/** Decompresses the gateway's binary messages to text. Each message is decompressed separately. */
export class PayloadDecompressor {
  readonly type: string;

  constructor(type: string) {
    this.type = type;
  }

  async decompress(data: ArrayBuffer | Uint8Array): Promise<string> {
    const bytes = data instanceof Uint8Array ? data : new Uint8Array(data);
    if (this.type === "none") return new TextDecoder().decode(bytes);
    if (this.type !== "zstd-stream") throw new Error(`Unsupported compression type: ${this.type}`);
    return new TextDecoder().decode((await loadDecoder())(bytes));
  }

  destroy(): void {}
}
