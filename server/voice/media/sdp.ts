// Reads a browser's SDP offer and writes the answer, as far as the media server needs it.

const MID = "urn:ietf:params:rtp-hdrext:sdes:mid";
const RID = "urn:ietf:params:rtp-hdrext:sdes:rtp-stream-id";
const LEVEL = "urn:ietf:params:rtp-hdrext:ssrc-audio-level";

export type Section = ReturnType<typeof parseSection>;

/**
 * Returns the first group of the first match, or undefined. Only patterns with the m flag look
 * beyond the first line.
 */
const find = (text: string, pattern: RegExp) => pattern.exec(text)?.[1];

/**
 * Expects text that starts with its m= line, which the split in parseOffer ensures.
 */
function parseSection(text: string) {
  const kind = find(text, /^m=(\w+)/) ?? "";
  // Gives NaN for an extension that isn't offered, and describeMedia then leaves it out. The
  // pattern allows a direction after the number: both "a=extmap:4 " and "a=extmap:4/sendonly "
  // before the URI give 4.
  const extension = (uri: string) => Number(find(text, new RegExp(`^a=extmap:(\\d+)\\S* ${uri}`, "m")));
  return {
    kind,
    mid: find(text, /^a=mid:(\S+)/m) ?? "",
    isRejected: /^m=\w+ 0 /.test(text) && !text.includes("a=bundle-only"),
    direction: find(text, /^a=(sendrecv|sendonly|recvonly|inactive)/m) ?? "sendrecv",
    trackId: find(text, /^a=msid:\S+ (\S+)/m),
    payloadType: Number(find(text, kind === "audio" ? /^a=rtpmap:(\d+) opus\/48000/m : /^a=rtpmap:(\d+) VP8\//m) ?? 0),
    midExtension: extension(MID),
    ridExtension: extension(RID),
    levelExtension: extension(LEVEL),
    /** The id of the simulcast layer that the answer accepts: the last one, which has the full size. */
    rid: find(text, /^a=simulcast:send (\S+)/m)
      ?.split(";")
      .at(-1),
  };
}

/**
 * The sections share one transport, so the first credentials and fingerprint found anywhere in the
 * offer count for all. The split keeps each m= line with its section, and the session part before
 * the first one is dropped.
 */
export function parseOffer(sdp: string) {
  const [usernameFragment, password, fingerprint] = [
    find(sdp, /^a=ice-ufrag:(\S+)/m),
    find(sdp, /^a=ice-pwd:(\S+)/m),
    find(sdp, /^a=fingerprint:sha-256 (\S+)/m),
  ];
  if (!usernameFragment || !password || !fingerprint) throw new Error("The offer names no transport");
  return {
    sections: sdp
      .split(/\r?\n(?=m=)/)
      .slice(1)
      .map(parseSection),
    ice: { usernameFragment, password },
    fingerprint,
  };
}

export interface LocalTransport {
  ice: { usernameFragment: string; password: string };
  fingerprint: string;
  candidate: { ip: string; port: number; foundation: string; priority: number };
}

/** What the server sends in a section. */
interface Sending {
  ssrc: number;
  stream: string;
  track: string;
}

/**
 * The answer repeats the offer's sections in the same order and with the same mids, as SDP
 * requires. A rejected section therefore stays, with port 0.
 */
export function answerTo(
  sections: Section[],
  local: LocalTransport,
  sendingIn: (mid: string) => Sending | undefined,
): string {
  const { ip, port, foundation, priority } = local.candidate;
  // If sections 0, 1 and 2 are offered and 1 is rejected, the group line reads "BUNDLE 0 2".
  const bundle = sections.filter(({ isRejected }) => !isRejected).map(({ mid }) => mid);
  const lines = ["v=0", "o=- 1 1 IN IP4 127.0.0.1", "s=-", "t=0 0", `a=group:BUNDLE ${bundle.join(" ")}`, "a=ice-lite"];
  lines.push("a=msid-semantic: WMS *");
  for (const section of sections) {
    const isData = section.kind === "application";
    const protocol = isData ? "UDP/DTLS/SCTP webrtc-datachannel" : `UDP/TLS/RTP/SAVPF ${section.payloadType}`;
    // Port 9 is only a placeholder, as the real address is in the candidate line. With
    // setup:passive the browser begins the DTLS handshake, which fits the server role that
    // Transport takes.
    lines.push(
      `m=${section.kind} ${section.isRejected ? 0 : 9} ${protocol}`,
      "c=IN IP4 0.0.0.0",
      `a=mid:${section.mid}`,
      `a=ice-ufrag:${local.ice.usernameFragment}`,
      `a=ice-pwd:${local.ice.password}`,
      `a=fingerprint:sha-256 ${local.fingerprint}`,
      "a=setup:passive",
      `a=candidate:${foundation} 1 udp ${priority} ${ip} ${port} typ host`,
      "a=end-of-candidates",
      ...(isData ? ["a=sctp-port:5000", "a=max-message-size:65536"] : describeMedia(section, sendingIn(section.mid))),
    );
  }
  return `${lines.join("\r\n")}\r\n`;
}

function describeMedia(section: Section, sending: Sending | undefined): string[] {
  const { kind, payloadType: type, midExtension, ridExtension, levelExtension, direction, rid } = section;
  const lines = ["a=rtcp-mux", "a=rtcp-rsize"];
  if (kind === "audio") lines.push(`a=rtpmap:${type} opus/48000/2`, `a=fmtp:${type} minptime=10;useinbandfec=1`);
  else {
    lines.push(`a=rtpmap:${type} VP8/90000`, `a=fmtp:${type} x-google-start-bitrate=2500`);
    lines.push(`a=rtcp-fb:${type} nack pli`, `a=rtcp-fb:${type} goog-remb`);
  }
  // The extensions keep the numbers of the offer, since an answer can't renumber them.
  if (midExtension) lines.push(`a=extmap:${midExtension} ${MID}`);
  // Needed for simulcast. If one answer lacked this extension, so would all later offers.
  if (ridExtension) lines.push(`a=extmap:${ridExtension} ${RID}`);
  if (levelExtension) lines.push(`a=extmap:${levelExtension} ${LEVEL}`);
  // Directions are the server's view. A section it sends in is sendonly, whatever the offer says.
  // Otherwise an offered sendrecv or sendonly becomes recvonly, and recvonly or inactive becomes
  // inactive.
  if (sending)
    lines.push(
      "a=sendonly",
      `a=msid:${sending.stream} ${sending.track}`,
      `a=ssrc:${sending.ssrc} cname:${sending.stream}`,
    );
  else if (!direction.startsWith("send")) lines.push("a=inactive");
  else lines.push("a=recvonly", ...(rid ? [`a=rid:${rid} recv`, `a=simulcast:recv ${rid}`] : []));
  return lines;
}
