import { MemberSearchIndex } from "./MemberSearchIndex";

const index = new MemberSearchIndex((answer) => postMessage(answer));
addEventListener("message", ({ data }) => index.receive(data));
