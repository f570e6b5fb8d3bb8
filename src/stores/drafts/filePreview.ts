export interface FilePreview {
  /** Object URLs, valid until `releasePreview`. */
  readonly previewURL: string | null;
  /** A video's first frame. */
  readonly thumbnailURL: string | null;
  /** In pixels. 0 if the file is no picture or video, or can't be read. */
  readonly width: number;
  readonly height: number;
}

export const NO_PREVIEW: FilePreview = { previewURL: null, thumbnailURL: null, width: 0, height: 0 };

export function releasePreview({ previewURL, thumbnailURL }: FilePreview): void {
  for (const url of [previewURL, thumbnailURL]) if (url) URL.revokeObjectURL(url);
}
