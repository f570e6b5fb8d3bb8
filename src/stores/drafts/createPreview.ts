import { canvasToBlob } from "@/core/util/canvasToBlob";
import { Logger } from "@/core/util/Logger";
import type { FilePreview } from "./filePreview";

const log = new Logger("CloudUpload");

export async function createPreview(file: File): Promise<FilePreview> {
  const [kind] = file.type.split("/");
  const preview = { thumbnailURL: null, width: 0, height: 0 };
  if (kind !== "image" && kind !== "video" && kind !== "audio") return { ...preview, previewURL: null };
  const previewURL = URL.createObjectURL(file);
  try {
    if (kind === "image") return { ...preview, previewURL, ...(await readImage(previewURL)) };
    if (kind === "video") return { ...preview, previewURL, ...(await readVideo(previewURL)) };
  } catch (error) {
    log.warn("Error getting file data:", error);
  }
  return { ...preview, previewURL };
}

async function readImage(url: string) {
  const image = new Image();
  image.src = url;
  await image.decode();
  return { width: image.naturalWidth, height: image.naturalHeight };
}

async function readVideo(url: string) {
  const video = document.createElement("video");
  video.muted = true;
  video.preload = "auto";
  video.src = url;
  await new Promise((resolve, reject) => {
    video.onloadeddata = resolve;
    video.onerror = () => reject(video.error);
  });
  const { videoWidth: width, videoHeight: height } = video;
  const canvas = Object.assign(document.createElement("canvas"), { width, height });
  canvas.getContext("2d")?.drawImage(video, 0, 0);
  const picture = await canvasToBlob(canvas, "image/jpeg", 0.8);
  video.removeAttribute("src");
  return { width, height, thumbnailURL: picture && URL.createObjectURL(picture) };
}
