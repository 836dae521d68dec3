/** A file as the backend sends it; attachments name the same two members otherwise. */
export interface FileRecord {
  File_Name?: string;
  File_Content?: string;
  Attachment_Name?: string;
  Attachment_Data?: string;
}

// ".docx" stands before ".doc", which it contains.
const types: [ending: string, type: string][] = [
  ['.docx', 'application/vnd.openxmlformats-officedocument.wordprocessingml.document'],
  ['.doc', 'application/msword'],
  ['.jpg', 'image/jpeg'],
  ['.pdf', 'application/pdf'],
  ['.xml', 'application/xml'],
];

export const fileType = (name: string): string =>
  types.find(([ending]) => name.includes(ending))?.[1] ?? 'application/octet-stream';

/**
 * What may stand before the content: "data:application/pdf;base64,", also without its comma or other marks. Far into the text,
 * "base64" is content that happens to read so.
 */
const HEAD = /^(.{0,200}?base64,?|data:[^,]*,)/;

// Files have millions of bytes: plain loops take a tenth of the time that mapping each character does.

/** The bytes of a file's text: base64, with or without a data-URL head, or hexadecimal. */
export function fileBytes(content: string, hexadecimal = false): Uint8Array<ArrayBuffer> {
  const text = hexadecimal ? content : atob(content.replace(HEAD, ''));
  const bytes = new Uint8Array(hexadecimal ? text.length >> 1 : text.length);
  for (let i = 0; i < bytes.length; i++)
    bytes[i] = hexadecimal ? Number.parseInt(text.slice(2 * i, 2 * i + 2), 16) : text.charCodeAt(i);
  return bytes;
}

const digits = new TextEncoder().encode('0123456789ABCDEF');

/** Base64 as hexadecimal text, in which some requests carry their files: two capital digits a byte. */
export function toHexadecimal(base64: string): string {
  const bytes = fileBytes(base64);
  const text = new Uint8Array(2 * bytes.length);
  bytes.forEach((byte, i) => {
    text[2 * i] = digits[byte >> 4];
    text[2 * i + 1] = digits[byte & 15];
  });
  return new TextDecoder().decode(text);
}
