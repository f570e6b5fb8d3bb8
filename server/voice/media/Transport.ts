import { networkInterfaces } from "node:os";
import type { RTCDtlsTransport, RtcpPacket, RtpHeader, RtpPacket } from "werift";
import { livekit, werift } from "./libraries.ts";
import type { LocalTransport, parseOffer } from "./sdp.ts";

/** The machine's network address, if it has one: Firefox can't connect to a loopback address. */
const HOST =
  Object.values(networkInterfaces())
    .flat()
    .find((one) => one?.family === "IPv4" && !one.internal)?.address ?? "127.0.0.1";
/** AES-GCM, then AES-CM with SHA-1. */
const SRTP_PROFILES = [7, 1] as const;

interface Listener {
  onRtp(packet: RtpPacket): void;
  onRtcp(packet: RtcpPacket): void;
  /** Called when the transport is connected, also after an ICE restart. */
  onReady(): void;
  onError(error: unknown): void;
}

/** The encrypted UDP connection to one browser. It answers only a client that knows the keys of the offer. */
export class Transport {
  private readonly ice = new werift.RTCIceTransport(
    new werift.RTCIceGatherer({
      iceLite: true,
      useIpv4: true,
      useIpv6: false,
      interfaceAddresses: { udp4: HOST },
    }),
  );
  private dtls: RTCDtlsTransport | undefined;
  private remoteFragment = "";
  private readonly listener: Listener;

  constructor(listener: Listener) {
    this.listener = listener;
  }

  get isConnected(): boolean {
    return this.dtls?.state === "connected";
  }

  /** Applies the client's connection parameters from an offer, and returns the server's for the answer. */
  async accept({ ice, fingerprint }: ReturnType<typeof parseOffer>): Promise<LocalTransport> {
    const isFirst = !this.dtls;
    this.dtls ??= new werift.RTCDtlsTransport({}, this.ice, await werift.RTCDtlsTransport.SetupCertificate(), [
      ...SRTP_PROFILES,
    ]);
    // The first offer, or an ICE restart after a resumed session.
    if (ice.usernameFragment !== this.remoteFragment) {
      this.remoteFragment = ice.usernameFragment;
      this.ice.setRemoteParams(new werift.RTCIceParameters(ice));
      await this.ice.gather();
      (isFirst ? this.start(this.dtls, fingerprint) : this.ice.start()).then(
        this.listener.onReady,
        this.listener.onError,
      );
    }
    return {
      ice: this.ice.localParameters,
      candidate: this.ice.localCandidates[0]!,
      fingerprint: this.dtls.localParameters.fingerprints.find(({ algorithm }) => algorithm === "sha-256")!.value,
    };
  }

  sendRtp(payload: Buffer, header: RtpHeader): void {
    if (this.isConnected) this.dtls?.sendRtp(payload, header).catch(this.listener.onError);
  }

  sendRtcp(packet: RtcpPacket): void {
    if (this.isConnected) this.dtls?.sendRtcp([packet]).catch(this.listener.onError);
  }

  close(): void {
    this.dtls?.stop().catch(this.listener.onError);
  }

  private async start(dtls: RTCDtlsTransport, fingerprint: string): Promise<void> {
    dtls.role = "server";
    dtls.setRemoteParams(
      new werift.RTCDtlsParameters([new werift.RTCDtlsFingerprint("sha-256", fingerprint)], "client"),
    );
    dtls.onRtp.subscribe(this.listener.onRtp);
    dtls.onRtcp.subscribe(this.listener.onRtcp);
    // The client expects its two data channels to open. It sends nothing that we need on them.
    const sctp = new werift.RTCSctpTransport(5000);
    sctp.setDtlsTransport(dtls);
    const { NDCI_RELIABLE, NDCI_LOSSY } = livekit.NegotiatedDataChannelID;
    for (const id of [NDCI_RELIABLE, NDCI_LOSSY])
      new werift.RTCDataChannel(sctp, new werift.RTCDataChannelParameters({ id, negotiated: true }));
    await this.ice.start();
    await dtls.start();
    await sctp.start(5000);
  }
}
